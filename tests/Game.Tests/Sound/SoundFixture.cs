using Engine.Audio;
using Kav.Sound;

namespace Game.Tests.Sound;

/// <summary>A loop with the sound manager and the game's own sounds.</summary>
public abstract class SoundFixture : IDisposable
{
    private const float Frame = 0.02f;

    private readonly GameLoop _loop = new();

    protected SoundFixture()
    {
        Manager = SoundManager.Place();
        Assert.True(Manager.LoadAssetsAsync().IsCompletedSuccessfully);
    }

    protected static string[] Playing => [.. AudioSystem.Current.Playing.Where(x => x.IsPlaying).Select(source => source.Clip!.Name)];

    protected SoundManager Manager { get; }

    public void Dispose()
    {
        _loop.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static AudioClip Clip(string name) => AudioSystem.Current.FindClip(name)!;

    protected void Run(float seconds)
    {
        for (var frame = 0; frame < MathF.Round(seconds / Frame); frame++)
            _loop.Tick(Frame);
    }
}
