/*
 * Fills one stop of a minimap from the adventure's model and plays its animations and sounds.
 * Setup comes first: it takes outline and name colour from the path between this stop and the
 * current one, hands ground, name, icon and effects to the view, and opens the button only where
 * the stop is a choice. Later calls change single parts of the stop, and Vanish ends it.
 */
using Kav.Battle.Adventure;
using Kav.Sound;
using static Kav.Features.Adventure.CMinimapManager;

namespace Kav.Features.Adventure;

/// <summary>One stop of a minimap: its lamp, its name, what waits there, and the outline of a way that leads to it.</summary>
public sealed class CMinimapStagePresenter : Presenter<IMinimapStageView>
{
    private const string EffectFolder = "Assets/BundleResources/Battle_1.2/UI/Minimap/Effects";

    public int AdvStageId { get; private set; }

    /// <summary>
    /// Looked up through the parents at each access, so the stop must hang beneath a
    /// CMinimapManager before Setup runs.
    /// </summary>
    private AdventureStageModel Adventure => Object.InParents<CMinimapManager>()!.AdventureStageModel;

    public void Setup(int advStageId, int iconId, int effectId, MINIMAP_STAGE_BG_TYPE bgType, MINIMAP_TYPE minimapType)
    {
        var model = Adventure;
        // The current stop has no way to itself; its null falls through the switch to NONE and
        // BASE, as does a status other than the two arrows.
        var way = model.IsCurrentAdvStage(advStageId) ? null : model.GetAdventurePath(advStageId, model.CurrentAdvStageId, autoAdd: false);
        var (outline, color) = way?.status switch
        {
            AdventurePath.PathStatus.ArrowLeft => (MINIMAP_STAGE_OUTLINE_TYPE.LEFT, MINIMAP_STAGE_TEXT_COLOR_TYPE.LEFT),
            AdventurePath.PathStatus.ArrowRight => (MINIMAP_STAGE_OUTLINE_TYPE.RIGHT, MINIMAP_STAGE_TEXT_COLOR_TYPE.RIGHT),
            _ => (MINIMAP_STAGE_OUTLINE_TYPE.NONE, MINIMAP_STAGE_TEXT_COLOR_TYPE.BASE),
        };

        AdvStageId = advStageId;
        SetBg(bgType);
        View.SetStageName(minimapType == MINIMAP_TYPE.SMALL ? "" : AdventureStageModel.RowOf(advStageId).display_name);
        // An end outranks the side: an end on the left way keeps the LEFT outline, but its name
        // takes BOSS.
        View.SetStageNameColor(
            bgType is MINIMAP_STAGE_BG_TYPE.End or MINIMAP_STAGE_BG_TYPE.DONOT_PASS_END ? MINIMAP_STAGE_TEXT_COLOR_TYPE.BOSS : color);
        View.SetOutLine(outline);
        SetIcon(iconId, "icon_idle");
        SetEffect(effectId, "Idle");

        if (minimapType == MINIMAP_TYPE.EXTENSION_SELECT && outline != MINIMAP_STAGE_OUTLINE_TYPE.NONE)
            View.OnClickStageAsObservable().Subscribe(_ => model.NofitySelectionStage(advStageId)).AddTo(this);
        else
            View.StageButton.Enabled = false;
    }

    public void SetBg(MINIMAP_STAGE_BG_TYPE type) => View.SetBg(type);

    public void PlayBg(string ani) => View.PlayBg(ani);

    public void PlayOutLine(string ani) => View.PlayOutLine(ani);

    public void SetIcon(int iconId, string ani)
    {
        // An id below 1 or a missing sprite leaves the present icon and its animation as they are.
        if (iconId < 1 || UiUtil.LoadSpriteFromAtlas($"{iconId}", "StageIcons") is not { } icon)
            return;

        View.Icon = icon;
        View.IconAnimator.Play(ani, 0);
    }

    /// <summary>Replaces the stop's effects; with any animation but "in" and "Idle" they are only removed.</summary>
    public void SetEffect(int effectId, string animationName)
    {
        // This returns before the removal below, so NoEffect leaves the present effects standing.
        if (effectId == AdventureStage.NoEffect)
            return;

        View.Effect.DestroyChildren();
        View.FrontEffect.DestroyChildren();

        if (animationName is not ("in" or "Idle"))
            return;

        AddEffect(effectId);

        // The row can add one companion, whose own add_eff is not followed, so rows that name each
        // other cannot loop.
        if (Tables.CampaignAdvStageEffOptionTable13[effectId] is { add_eff: >= 1 } option)
            AddEffect(option.add_eff);
    }

    public void ComeIntoView()
    {
        PlayOutLine("in");
        PlayBg("in");
        Sounds.Play("ui.new");
    }

    /// <summary>Greets the win on this stop.</summary>
    public void LightUp()
    {
        PlayBg("light");
        Sounds.Play("lamp.light");
    }

    /// <summary>Fades away, and is then destroyed.</summary>
    public void Vanish()
    {
        // Disabled first, so that a stop cannot be picked while it fades.
        View.StageButton.Enabled = false;
        Sounds.Play("lamp.out");
        FadeAway().Forget();

        async Task FadeAway()
        {
            await this.DelaySeconds(Object.Get<UiClips>()!.Play(ClipSet.Disappear), Clock.Unscaled);
            Object.Destroy();
        }
    }

    private void AddEffect(int effectId)
    {
        var address = $"{EffectFolder}/{effectId}.prefab";

        if (Template.Exists(address))
            Template.Instantiate(
                address, Tables.CampaignAdvStageEffOptionTable13[effectId] is { pos: not 0 } ? View.FrontEffect : View.Effect);
    }
}
