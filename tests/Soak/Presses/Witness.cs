using Engine.Audio;
using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.MockServer;
using Kav.Sound;

namespace Soak.Presses;

/// <summary>Notes all that a press could change: the picture, the sound, the save, and what heroes are ordered to do.</summary>
internal sealed class Witness
{
    private readonly DrawList _drawn = new();
    private readonly SortedSet<string> _sounds = [];
    private HashCode _sights;

    /// <summary>Equal for two moments between which nobody could tell.</summary>
    public string Impression => $"{_sights.ToHashCode()} {string.Join(' ', _sounds)}";

    // What every control sounds like says that it was pressed, and not that anything came of it.
    public void Listen() => _sounds.UnionWith(
        AudioSystem.Current.Playing.Select(static source => source.Clip!.Name).Except(GameMixer.Current.Data.CommonSounds.Values));

    public void Look()
    {
        _drawn.Build();

        foreach (ref readonly var corner in _drawn.Vertices)
            _sights.Add((corner.Position, corner.Uv, corner.Color));

        foreach (var run in _drawn.Runs)
            _sights.Add(run.Texture.Page);

        _sights.Add(Camera.Main?.View.WorldToClip);

        foreach (var visual in VisibleWorld.Current.Visuals.Concat(VisibleWorld.Current.Views.Select(static view => view.Figure)))
            _sights.Add((visual.Object.LocalToWorld, (visual as Figure)?.Socket("head"), (visual as Figure)?.Socket("weapon")));

        foreach (var hero in BattleManager.Instance?.HeroList ?? [])
            _sights.Add((hero.HasStrategy, hero.StrategyDestinationPos));

        _sights.AddBytes(File.ReadAllBytes(DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME)));
        _sights.Add((GameLoop.Current.IsQuitRequested, InputState.Current.Clipboard.Text));
    }
}
