namespace Kav.Sound;

/// <summary>Plays a sound whenever its object is shown. An endless one stops when the object is hidden.</summary>
public sealed class SoundOnShow : Component
{
    /// <summary>The name of the recipe.</summary>
    public string Sound = "";

    public bool Endless;

    private IDisposable? _loop;

    protected override void OnEnabled()
    {
        if (Endless)
            _loop = Sounds.Loop(Sound);
        else
            Sounds.Play(Sound);
    }

    protected override void OnDisabled() => _loop?.Dispose();
}
