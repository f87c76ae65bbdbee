using Kav.Battle.Units.Tactics;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// The five formations, chosen from a list or, in pad mode, with the arrows.
public sealed partial class Battle_Strategy
{
    private const int Templates = (int)StrategyTemplateType.Max;

    /// <summary>Canvas units for a metre in the small picture of a formation.</summary>
    private const float SketchScale = 4.6f;

    private ScrollItemContainer<ScrollItem_strategyTemplate> stm_strategyTemplate = null!;
    private SceneObject trs_APad = null!;
    private Button btn_UP = null!;
    private Button btn_DOWN = null!;
    private Button btn_LEFT = null!;
    private Button btn_RIGHT = null!;

    /// <summary>The formation that is shown, or -1.</summary>
    public int selectedTemplateIdx { get; private set; } = None;

    public void GoUpTemplateSelection() => StepTemplate(-1);

    public void GoDownTemplateSelection() => StepTemplate(1);

    /// <summary>Replaces all destinations by a formation's; -1 takes a shown formation away.</summary>
    public void SelectTemplateSelection(int index)
    {
        if (index != selectedTemplateIdx)
            ShowTemplate(index);
    }

    private void BindTemplates()
    {
        btn_UP.Action = btn_LEFT.Action = GoUpTemplateSelection;
        btn_DOWN.Action = btn_RIGHT.Action = GoDownTemplateSelection;
        stm_strategyTemplate.Init(() => Templates, (index, item) =>
        {
            item.txt_name.Text = Words.Of($"TACTICS_BTN_PRESET_TEXT_{index + 1}");
            item.gameObject.Get<Button>()!.Action = () => OnTemplateClicked(index);
        });
        stm_strategyTemplate.Refresh();
    }

    private void OnTemplateClicked(int index)
    {
        if (!Accepts(TutorialState.None))
            return;

        // A key chooses and confirms; only the pointer takes a formation back.
        if (index == selectedTemplateIdx && (InputState.Current.IsHeld(Key.Enter) || InputState.Current.IsHeld(Key.Space)))
        {
            Finish(isApplied: true);
            return;
        }

        // In pad mode there is always one, or the arrows would have nowhere to go on from.
        SelectTemplateSelection(index == selectedTemplateIdx && !isDPadMode ? None : index);
        OnHeroSelected(None, moveCameraToEntity: false);
    }

    private void StepTemplate(int way)
    {
        if (selectedTemplateIdx != None)
            SelectTemplateSelection((selectedTemplateIdx + way + Templates) % Templates);
    }

    // The whole overlay can be worked by keyboard: a hero's number, then the arrows, or the arrows alone for the formations.
    private void ReadKeys(InputState input)
    {
        var way = (input.WasPressed(Key.Down) || input.WasPressed(Key.Right) ? 1 : 0)
            - (input.WasPressed(Key.Up) || input.WasPressed(Key.Left) ? 1 : 0);

        if (input.WasPressed(Key.Enter) || input.WasPressed(Key.Space))
            FinishIf(destinationDataDic.Count > 0 && Accepts(TutorialState.AcceptOnlyExecutionBtn), isApplied: true);
        else if (input.WasPressed(Key.T) && _openedInFrame != Time.Frame)
            OnEscape();
        else if (!isDPadMode && Battle_Main.Instance?.StruckCell(input)?.Entity is { IsAlive: true } struck && Accepts(struck))
            Choose(heroList.IndexOf(struck));
        else if (SelectedHero is { } hero && Accepts(TutorialState.None))
            SendByArrows(hero, input);
        else if (way != 0 && selectedTemplateIdx != None)
            StepTemplate(way);
        else if (way != 0 && Accepts(TutorialState.None))
            SelectTemplateSelection(way > 0 ? 0 : Templates - 1);
    }

    private void ShowTemplate(int index)
    {
        var (formations, type) = (StrategyTemplate.Instance, (StrategyTemplateType)index);

        selectedTemplateIdx = index;
        formations.Visible = false;
        RemoveAllDestinations();
        stm_strategyTemplate.Foreach((each, item) => item.Show((StrategyTemplateType)each, isChosen: each == index));

        if (index != None)
        {
            var places = formations.GetPositions(type);

            formations.ShowOnly(type);
            DoLerpCameraToDestination(formations.GetBasePosition(type));
            heroList.ForEach(hero => destinationDataDic[hero.uid] = new HeroDestinationData(hero, places[hero.heroIdx]));
        }

        ShowNextStep();
    }

    /// <summary>One formation of the list, with a sketch of its places turned as the field is seen.</summary>
    public sealed class ScrollItem_strategyTemplate : ScrollItemBase
    {
        public SceneObject trs_selected = null!;
        public Label txt_name = null!;

        [Child("sp_dot")] private List<UiRect> _dots = [];

        internal void Show(StrategyTemplateType type, bool isChosen)
        {
            trs_selected.SetActive(isChosen);

            foreach (var (dot, place) in _dots.Zip(StrategyTemplate.Instance.SketchOf(type)))
                dot.AnchoredPosition = Camera.FieldToOverview(place) * SketchScale;
        }
    }
}
