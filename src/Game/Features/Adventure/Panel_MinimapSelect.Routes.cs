/*
 * Sets up the buttons for the one or two stages that can follow and animates them once a pick is
 * made. SetupRouteButtons gives each button its stage, and a tap passes that stage to the
 * adventure's model. The minimap then reports that the move has begun, which brings PlayPick to
 * find the button by its stage and play the matching animations.
 */
using Engine.Animation;

namespace Kav.Features.Adventure;

// The buttons of the ways on: one in the middle place for a single way, else one for each side.
public sealed partial class Panel_MinimapSelect
{
    /// <summary>
    /// The order must be that of minimapButtonType, since an index in this list is cast to that
    /// enum and compared with it.
    /// </summary>
    [Child("grp_SelectBtn")] private List<Group_SelectBtn> list_SelectBtn = null!;

    public enum minimapButtonType
    {
        Left,
        Center,
        Right,
    }

    /// <summary>The buttons stay as they look, but take no more taps.</summary>
    public void SetDisableButton()
    {
        foreach (var button in list_SelectBtn.Select(route => route.btn_Main).Concat([btn_BuffIcon, btn_SaveAndExit, btn_ChangeHero]))
            button.Enabled = false;
    }

    /// <summary>Lets the picked button flash, and the other one go.</summary>
    public void PlayButtonAnimator(minimapButtonType type)
    {
        // PlayPick passes -1 when no button holds the stage; that is no defined value, so nothing
        // plays.
        if (!Enum.IsDefined(type))
            return;

        foreach (var (index, route) in list_SelectBtn.Index())
            route.Play(index == (int)type ? "hit" : "out");
    }

    public void InitButtonAnimation() => list_SelectBtn.ForEach(route => route.Play("in"));

    private void SetupRouteButtons(int[] stagesId)
    {
        // Stage 7 alone gives [null, 7, null], and 7 with 9 gives [7, null, 9]; an empty array
        // would throw here.
        int?[] stages = stagesId is [var only] ? [null, only, null] : [stagesId[0], null, stagesId[1]];

        foreach (var (route, stageId) in list_SelectBtn.Zip(stages))
        {
            route.StageId = stageId;
            route.trs_btn.SetActive(stageId is not null);

            if (stageId is { } id)
                SetupRouteButton(route, id);
        }

        // Takes back what SetDisableButton did, as the same panel can be set up again for a later
        // stop.
        btn_BuffIcon.Enabled = btn_SaveAndExit.Enabled = btn_ChangeHero.Enabled = true;
        InitButtonAnimation();
    }

    private void SetupRouteButton(Group_SelectBtn route, int stageId)
    {
        route.btn_Main.Enabled = true;
        route.btn_Main.Action = () =>
        {
            // Closes the balloons of all the ways, not only of the tapped one.
            list_SelectBtn.ForEach(other => other.trs_DescriptionBalloon.SetActive(false));
            adventureStageModel.NofitySelectionStage(stageId);
        };

        route.btn_StageBuff.Action = route.trs_DescriptionBalloon.SetActiveReverse;
        route.trs_BtnInfoAll.SetActive(Tables.CampaignAdvStageTable13.ContainsKey(stageId));

        if (Tables.CampaignStageBattleMapTable15[stageId] is { } battle)
            route.ShowBuff(Tables.SkillEffectBasicTable[battle.skill_eff_id]);
    }

    private void PlayPick(int stageId) =>
        PlayButtonAnimator((minimapButtonType)list_SelectBtn.FindIndex(route => route.StageId == stageId));

    /// <summary>One way on, and the buff that its stage brings.</summary>
    public sealed class Group_SelectBtn
    {
        public SceneObject trs_btn = null!;
        public Button btn_Main = null!;
        public SceneObject trs_BtnInfoAll = null!;
        public Button btn_StageBuff = null!;
        public Image sp_StageBuffIcon = null!;
        public Label txt_StageBuffNum = null!;
        public SceneObject trs_DescriptionBalloon = null!;
        public Label txt_BuffDescription = null!;

        /// <summary>
        /// Null while the button offers no way, so that PlayPick cannot match a hidden button.
        /// </summary>
        internal int? StageId { get; set; }

        internal void Play(string state) => btn_Main.Object.Get<Animator>()?.Play(state, 0);

        internal void ShowBuff(SkillEffectBasicTableData? effect)
        {
            btn_StageBuff.SetActive(effect is not null);

            if (effect is null)
                return;

            // "Skill_12" becomes "buff_skill_12", while a name that already contains "buff" stays
            // as it is.
            var sprite = effect.icon.Contains("buff") ? effect.icon : effect.icon.Replace("Skill_", "buff_skill_");

            // The atlas is asked only when no texture of that name loads.
            sp_StageBuffIcon.Picture = UiUtil.LoadTexture($"buff/{sprite}") ?? UiUtil.LoadSpriteFromAtlas(sprite, "Skill");
            (txt_StageBuffNum.Text, txt_BuffDescription.Text) = (effect.name, effect.description);
        }
    }
}
