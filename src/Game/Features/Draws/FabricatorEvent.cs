using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Draws;

/// <summary>The machine's run for one tab: it plays the run's sounds, and hears the events of its animation.</summary>
public sealed class FabricatorEvent : Component
{
    private const string Charge = "fab.charge";
    private const string Rumble = "fab.machine";

    private SceneObject trs_Omen = null!;
    private Image sp_Blaze = null!;
    private Color _usualBlaze;
    private bool _isSounding;

    private Fabricator fabricator => field ??= Object.InParents<Fabricator>()!;

    /// <summary>Jumps to the end of the run, in silence.</summary>
    public void Skip()
    {
        StopSounds();
        Object.Get<Sequence>()!.SkipTo(float.MaxValue);
    }

    /// <summary>A rare result, or a better one, lights the lantern in the colour of its grade before it is revealed.</summary>
    [TemplateMember]
    public void ShowOmen()
    {
        if (fabricator.BestRarity < ITEM_GRADE_TYPE.RARE || !_isSounding)
            return;

        sp_Blaze.Color = Theme.Current.Color(fabricator.BestRarity.Word());
        trs_Omen.SetActive(true);
        trs_Omen.AllInChildren<Image>().ForEach(light => light.Color = sp_Blaze.Color);
        Sounds.PlayInRun("ui.new", fabricator.BestRarity - ITEM_GRADE_TYPE.RARE);
    }

    /// <summary>The run has ended.</summary>
    [TemplateMember]
    public void FabricatorResult()
    {
        Sounds.Stop(Rumble);
        Sounds.Play("fab.steam");
        Sounds.Play("fab.drop");
        fabricator.SetResult();
    }

    protected override void OnCreated() => _usualBlaze = sp_Blaze.Color;

    protected override void OnEnabled()
    {
        (sp_Blaze.Color, _isSounding) = (_usualBlaze, true);
        trs_Omen.SetActive(false);
        Sounds.Play(Charge);
        Sounds.Loop(Rumble);
    }

    protected override void OnDisabled() => StopSounds();

    private void StopSounds()
    {
        _isSounding = false;
        Sounds.Stop(Charge);
        Sounds.Stop(Rumble);
    }
}
