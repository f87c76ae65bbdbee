using Engine.Animation;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

public enum DPadType
{
    HeroSelection,
    SkillDirection,
}

// Pad mode: arrows choose a hero, one button begins the aim, the pad steers and another button casts. The keys do all of it too.
public sealed partial class Battle_Main
{
    private const float DegreesPerSecond = 110;

    private readonly NumericSwitch switchDPadSkillBtn = new(1);

    private SceneObject trs_APad = null!;
    private Animator trs_btnFireEff = null!;
    [Child("trs_dPad")] private DPad dPad = null!;
    [Child("trs_dPad/Touchable")] private TouchArea _padSurface = null!;
    private Button btn_UP = null!;
    private Button btn_DOWN = null!;
    private Button btn_LEFT = null!;
    private Button btn_RIGHT = null!;
    private Button btn_persona = null!;
    private Button btn_personaFire = null!;

    private int selectedHeroIdx = None;
    private int beforeSelectedHeroIdx = None;

    public DPadType dPadType
    {
        get;
        set
        {
            field = value;
            dPad.Object.SetActive(value == DPadType.SkillDirection);
            trs_APad.SetActive(value == DPadType.HeroSelection);
        }
    }

    /// <summary>The first hero whose skill is ready, or -1.</summary>
    public int GetAvailableHeroIdx() => NextAvailable(None, 1);

    public void DoHeroSelectionUp() => MoveSelection(-1);

    public void DoHeroSelectionDown() => MoveSelection(1);

    public void PlayFireBtnEff() => trs_btnFireEff.Play("Fire");

    private void InitPad()
    {
        dPadType = DPadType.HeroSelection;
        switchDPadSkillBtn.AddTo(this);
        switchDPadSkillBtn.OnSwitchChangedObservable.Subscribe(btn_persona.Object.SetActive).AddTo(this);

        WhenUsable(btn_UP, DoHeroSelectionUp);
        WhenUsable(btn_LEFT, DoHeroSelectionUp);
        WhenUsable(btn_DOWN, DoHeroSelectionDown);
        WhenUsable(btn_RIGHT, DoHeroSelectionDown);
        WhenUsable(btn_personaFire, () => EndAim(cast: true));
        btn_persona.Clicked.Subscribe(_ => AimWithPad()).AddTo(this);

        Observable.Merge(_padSurface.Pressed, _padSurface.Dragged).Subscribe(_ => FeedPad()).AddTo(this);
        _padSurface.Released.Subscribe(_ => dPad.SetPadZero()).AddTo(this);

        void WhenUsable(Button button, Action act) =>
            button.Pressed.Where(pointer => button.IsUsable && pointer.Button == PointerButton.Primary).Subscribe(_ => act()).AddTo(this);
    }

    private void UpdatePad()
    {
        UpdateHeroSelection();

        if (!tgl_dpad.IsOn)
            return;

        btn_persona.Interactable = selectedHeroIdx != None && PersonaSkillAim.IsPossible(modeDPadHeroList[selectedHeroIdx]!);
        var hasChoice = selectedHeroIdx != None && NextAvailable(selectedHeroIdx, 1) != selectedHeroIdx;

        foreach (var arrow in (ReadOnlySpan<Button>)[btn_UP, btn_DOWN, btn_LEFT, btn_RIGHT])
            arrow.Interactable = hasChoice;

        stm_heroCell.Foreach(static (_, cell) => cell.Update());
    }

    private void UpdateHeroSelection()
    {
        if (!tgl_dpad.IsOn)
            selectedHeroIdx = None;
        else if (selectedHeroIdx == None || !HeroCard.IsReady(modeDPadHeroList[selectedHeroIdx]))
            selectedHeroIdx = GetAvailableHeroIdx();

        if (selectedHeroIdx == beforeSelectedHeroIdx)
            return;

        if (beforeSelectedHeroIdx != None)
        {
            stm_heroCell[beforeSelectedHeroIdx].ResumeScale();
            modeDPadHeroList[beforeSelectedHeroIdx]!.ReduceBottomIndicator();
        }
        else if (_battle.WaveNumber > 0)
        {
            Sounds.Play("skill.ready");
        }

        beforeSelectedHeroIdx = selectedHeroIdx;

        if (selectedHeroIdx != None)
        {
            stm_heroCell[selectedHeroIdx].PlayScaleUp();
            modeDPadHeroList[selectedHeroIdx]!.EnlargeBottomIndicator();
        }
    }

    private void MoveSelection(int way)
    {
        if (selectedHeroIdx != None)
            selectedHeroIdx = NextAvailable(selectedHeroIdx, way);
    }

    private int NextAvailable(int from, int way)
    {
        var count = modeDPadHeroList.Count;

        for (var steps = 1; steps <= count; steps++)
        {
            var index = (from + way * steps + count) % count;

            if (HeroCard.IsReady(modeDPadHeroList[index]))
                return index;
        }

        return None;
    }

    private void ChooseByKeys(InputState input)
    {
        if (input.WasPressed(Key.Left) || input.WasPressed(Key.Up) || input.WasPressed(Key.A))
            DoHeroSelectionUp();
        else if (input.WasPressed(Key.Right) || input.WasPressed(Key.Down) || input.WasPressed(Key.D))
            DoHeroSelectionDown();
        else if (input.WasPressed(Key.Space))
            AimWithPad();
    }

    private void AimWithPad()
    {
        if (selectedHeroIdx != None)
            BeginAim(CellOf(modeDPadHeroList[selectedHeroIdx]!), Grip.Pad);
    }

    private GridItem_BattleHeroCell CellOf(CharacterEntity hero) => modeNormalHeroCellList.Find(cell => cell.Entity == hero)!;

    private void SetUIToPersonaSkillUseMod(bool isAiming)
    {
        switchDPadSkillBtn.Value += isAiming ? -1 : 1;
        btn_personaFire.Object.SetActive(isAiming);
        dPadType = isAiming ? DPadType.SkillDirection : DPadType.HeroSelection;
        dPad.Show();
        dPad.SetPadZero();
    }

    private void FeedPad()
    {
        var stick = dPad.FeedInput(InputState.Current.Pointer);
        TurnTo(CameraManager.Instance.StickToField(stick));
    }

    // By degrees towards that side of the picture: eight directions would be too few for a narrow line.
    private bool SteerByKeys(PersonaSkillAim aim)
    {
        var (camera, side) = (CameraManager.Instance, PadKeys.Direction);

        if (side == Vector2.Zero || !aim.CanTurn)
            return false;

        var (yaw, wanted) = (Angles.YawOf(aim.Direction), Angles.YawOf(camera.StickToField(side)));
        TurnTo(Angles.Direction(Angles.MoveTowards(yaw, wanted, DegreesPerSecond * Time.UnscaledDelta)));
        (_grip == Grip.Pad ? dPad : normalDPad).Lean(camera.FieldToStick(aim.Direction));
        return true;
    }
}
