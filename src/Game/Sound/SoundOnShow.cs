namespace Kav.Sound;

/// <summary>Plays a sound whenever its object is shown. An endless one stops when the object is hidden.</summary>
public sealed class SoundOnShow : Component
{
    /// <summary>The name of the recipe.</summary>
    public string Sound = "";

    public bool Endless;

    /// <summary>From 0 to 1; an endless sound always has its full volume.</summary>
    public float Volume = 1;

    private IDisposable? _loop;

    protected override void OnEnabled()
    {
        if (Endless)
            _loop = Sounds.Loop(Sound);
        else
            Sounds.Play(Sound, Volume);
    }

    protected override void OnDisabled() => _loop?.Dispose();
}
