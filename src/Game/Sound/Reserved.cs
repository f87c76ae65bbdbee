namespace Kav.Sound;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class SoundManager
{
    /// <param name="enableCheck">Gives the stored volume also of a group that is switched off.</param>
    public float GetVolume(AudioGroup group, bool enableCheck) => enableCheck || GetEnable(group) ? _groups[group].Volume : 0;

    public void ClearSoundGroup()
    {
        foreach (var group in _groups.Values)
            group.ClearSources();
    }
}
