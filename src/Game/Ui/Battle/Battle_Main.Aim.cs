using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

// From the press on a ready card until its skill is cast or put back.
public sealed partial class Battle_Main
{
    private const float LongestClick = 0.35f;
    private const float ShortestDrag = 24;
    private const float LastAimSeconds = 2;

    /// <summary>Seconds for which Space still means the skill whose number was struck, and never a pause.</summary>
    private const float NumberThenSpace = 1;

    private SceneObject trs_aim = null!;
    [Child("trs_normalDPad")] private DPad normalDPad = null!;
    private Label txt_aimSkill = null!;
    private Label txt_aimEffect = null!;
    private Label txt_aimHow = null!;
    private Label txt_aimCancel = null!;
    private Label txt_aimLimit = null!;
    private UiRect trs_aimClock = null!;
    private Image sp_aimClock = null!;
    private Label txt_aimClock = null!;

    private PersonaSkillAim? _aim;
    private PersonaSkillAim? _tutorialIndicator;
    private GridItem_BattleHeroCell _aimingCell = null!;
    private Grip _grip;
    private Vector2 _aimStart;
    private float _aimSeconds;
    private int _shownSecondsLeft;
    private bool _hasMoved;
    private double _numberStruckAt;

    /// <summary>The card that was last chosen while another hero had the stage. It comes next.</summary>
    private GridItem_BattleHeroCell? _nextCell;

    private enum Grip
    {
        /// <summary>The card is dragged, and letting go casts.</summary>
        Held,

        /// <summary>The card was clicked or its number struck, and a second click casts.</summary>
        Pointing,

        Pad,
    }

    public bool IsAiming => _aim is not null;

    private static float skillChooseTime => Tables.BattleConfigTable.Data.persona_skill_limit_time / 1000f;

    private float skillChooseRemainingTime => _aimingCell.tutorialTimeStop ? skillChooseTime : skillChooseTime - _aimSeconds;

    /// <summary>A persona has the stage, or is about to.</summary>
    private bool IsStageTaken => _battle.IsPersonaSkillProcessing || _battle.HasQueuedPersonaSkillUse();

    /// <summary>A lesson that waits for the cast would take a cancelled aim for one.</summary>
    private bool MayPutBack => !_aimingCell.tutorialTimeStop;

    public static bool CanUsePersonaSkill(CharacterEntity entity) => PersonaSkillAim.IsFree(entity);

    private static bool MayAim(GridItem_BattleHeroCell cell) => PersonaSkillAim.IsPossible(cell.Entity, inLesson: cell.tutorialTimeStop);

    private void UpdateAiming()
    {
        var input = InputState.Current;
        var struck = StruckCell(input);

        if (struck is not null)
            _numberStruckAt = Time.Unscaled;

        if (_aim is not null)
        {
            Steer(_aim, input);
            return;
        }

        // The pause menu has the keys while time stands still, and the stroke that closed the tactics is used up.
        if (Time.Scale == 0 || !IsPlaying || _tacticsClosedInFrame == Time.Frame)
            return;

        if (struck is not null && HeroCard.IsReady(struck.Entity) && (MakesWay || IsStageTaken))
        {
            KeepForLater(struck);
            struck = null;
        }

        if (MakesWay || InputLock.Current.IsLocked)
            return;

        // In the aiming lesson a click on the field casts there, for whoever has only clicked the card.
        if (_tutorialIndicator is { } shown && input.WasPressed() && CellOf(shown.Hero) is var card && !card.Place.Contains(input.Pointer))
        {
            BeginAim(card, Grip.Held);
            _hasMoved = true;
        }
        else if (input.WasPressed(Key.T))
            btn_strategy.Click();
        else if ((struck ?? NextCell()) is { } cell)
            BeginAimByKey(cell);
        else if (tgl_dpad.IsOn)
            ChooseByKeys(input);
        else if (input.WasPressed(Key.Space) && Time.Unscaled - _numberStruckAt > NumberThenSpace)
            OnPause();
    }

    private void KeepForLater(GridItem_BattleHeroCell chosen)
    {
        _nextCell = chosen;
        Sounds.Play("ui.tap");
    }

    private GridItem_BattleHeroCell? NextCell()
    {
        // Auto may have been faster, or the persona before it has felled the last of a wave.
        if (_nextCell is { Entity: var hero } && !PersonaSkillAim.IsOfUse(hero))
            _nextCell = null;

        if (_nextCell is not { } next || !MayAim(next))
            return null;

        _nextCell = null;
        return next;
    }

    private void BeginAimByKey(GridItem_BattleHeroCell cell)
    {
        cell.ReportFirstClick();

        if (tgl_dpad.IsOn && MayAim(cell))
            selectedHeroIdx = modeDPadHeroList.IndexOf(cell.Entity);

        // A card that was kept for later may still be dragged.
        BeginAim(cell, tgl_dpad.IsOn ? Grip.Pad : cell.HeldAt is null ? Grip.Pointing : Grip.Held);
    }

    internal GridItem_BattleHeroCell? StruckCell(InputState input)
    {
        for (var index = 0; index < modeNormalHeroCellList.Count; index++)
        {
            if (input.WasPressed(Key.D1 + index))
                return modeNormalHeroCellList[index];
        }

        return null;
    }

    private GridItem_BattleHeroCell? CellAt(Vector2 place) => modeNormalHeroCellList.Find(cell => cell.Place.Contains(place));

    /// <summary>The picture of an aim that nobody steers. It stays until a real one begins.</summary>
    private void ShowTutorialSkillIndicator(GridItem_BattleHeroCell cell)
    {
        EndTutorialIndicator();
        _tutorialIndicator = new PersonaSkillAim(cell.Entity);
        HideExceptHeroCell(cell.Entity.uid);
    }

    private void EndTutorialIndicator()
    {
        _tutorialIndicator?.Cancel();
        _tutorialIndicator = null;
        HideExceptHeroCellRecover();
    }

    private void BeginAim(GridItem_BattleHeroCell cell, Grip grip)
    {
        if (_aim is not null || cell.tutorialBlockInput || cell.tutorialCaptureFirstClick)
            return;

        EndTutorialIndicator();

        if (!MayAim(cell))
        {
            if (IsStageTaken && HeroCard.IsReady(cell.Entity))
                KeepForLater(cell);
            else
                cell.Refuse();

            return;
        }

        _aim = new PersonaSkillAim(cell.Entity);
        (_aimingCell, _aimStart, _aimSeconds, _hasMoved) = (cell, cell.HeldAt ?? InputState.Current.Pointer, 0, false);
        (txt_aimSkill.Text, txt_aimEffect.Text) = (_aim.Skill.Row.name, _aim.Skill.Row.description);
        trs_aim.SetActive(true);
        txt_aimCancel.SetActive(MayPutBack);
        txt_aimLimit.SetActive(MayPutBack);
        cell.OnAimBegan();

        if (grip == Grip.Pad)
        {
            SetUIToPersonaSkillUseMod(isAiming: true);
        }
        else
        {
            normalDPad.Show(cell.Place.Centre);
            normalDPad.SetPadZero();
        }

        HideExceptHeroCell(cell.Entity.uid);
        Sounds.Play("aim.start");
        SetGrip(_aim, grip);
    }

    private void SetGrip(PersonaSkillAim aim, Grip grip)
    {
        _grip = grip;

        txt_aimHow.Text = Words.Of(grip switch
        {
            Grip.Held => aim.CanTurn ? "BATTLE_AIM_DRAG" : "BATTLE_AIM_AROUND",
            Grip.Pad => aim.CanTurn ? "BATTLE_AIM_PAD" : "BATTLE_AIM_PAD_AROUND",
            _ => aim.CanTurn ? "BATTLE_AIM_POINT" : "BATTLE_AIM_POINT_AROUND",
        });

        // There is nothing to point at.
        if (grip == Grip.Pointing && !aim.CanTurn)
            EndAim(cast: true);
    }

    private void Steer(PersonaSkillAim aim, InputState input)
    {
        _aimSeconds += Time.UnscaledDelta;
        _hasMoved |= Vector2.Distance(input.Pointer, _aimStart) > ShortestDrag;
        normalDPad.GageValue = dPad.GageValue = skillChooseRemainingTime / skillChooseTime;
        ShowTimeLeft(input.Pointer);

        // The arrows take over from the pointer, until that moves again.
        if (SteerByKeys(aim))
            (_aimStart, _hasMoved) = (input.Pointer, false);
        else if (_grip != Grip.Pad && _hasMoved && aim.CanTurn)
            SteerByPointer(aim, input.Pointer);

        var isClicked = _grip == Grip.Pointing && input.WasPressed();
        var chosen = isClicked ? CellAt(input.Pointer) : StruckCell(input);

        if (chosen is not null && chosen != _aimingCell)
        {
            ChangeTo(chosen, isClicked);
            return;
        }

        // The same card again means to cast, but a hand that comes back to it from the field takes hold of it anew.
        if (chosen is not null && isClicked && _hasMoved)
        {
            (_aimStart, _aimSeconds, _hasMoved) = (input.Pointer, 0, false);
            aim.TurnFromNobody();
            SetGrip(aim, Grip.Held);
            return;
        }

        var isLetGo = _grip == Grip.Held && !input.IsHeld();

        // Another window takes the mouse from whoever turns to it, and that is no letting go.
        var isPutBack = input.WasPressed(PointerButton.Secondary) || (isLetGo && !input.HasFocus);

        if ((isPutBack && MayPutBack) || !CanUsePersonaSkill(aim.Hero))
            EndAim(cast: false);
        else if (isLetGo && !_hasMoved && (_aimSeconds < LongestClick || _aimingCell.tutorialTimeStop))
            SetGrip(aim, Grip.Pointing);
        else if (isLetGo || isClicked || chosen is not null || input.WasPressed(Key.Space) || input.WasPressed(Key.Enter))
            EndAim(cast: true);
        else if (skillChooseRemainingTime <= 0)
        {
            aim.TurnFromNobody();
            EndAim(cast: true);
        }
    }

    /// <summary>Puts the aimed skill back and begins with this card's instead, if there is use for it.</summary>
    private void ChangeTo(GridItem_BattleHeroCell cell, bool isClicked)
    {
        if (!MayPutBack || !PersonaSkillAim.IsOfUse(cell.Entity))
        {
            cell.Refuse();
            return;
        }

        EndAim(cast: false);

        if (isClicked)
            BeginAim(cell, Grip.Held);
        else
            BeginAimByKey(cell);
    }

    // The last seconds run where the eyes are. Whoever steers with the pad has its ring before them.
    private void ShowTimeLeft(Vector2 pointer)
    {
        var seconds = (int)MathF.Ceiling(skillChooseRemainingTime);

        if (seconds != _shownSecondsLeft)
        {
            txt_aimLimit.Text = Words.Of("BATTLE_AIM_LIMIT", seconds);
            txt_aimClock.Text = $"{_shownSecondsLeft = seconds}";
        }

        trs_aimClock.SetActive(skillChooseRemainingTime < LastAimSeconds && _grip != Grip.Pad);
        trs_aimClock.AnchoredPosition += trs_aimClock.ToLocal(pointer);
        sp_aimClock.Amount = skillChooseRemainingTime / LastAimSeconds;
    }

    // On the card the pointer is a stick; out on the field the skill goes where it points.
    private void SteerByPointer(PersonaSkillAim aim, Vector2 pointer)
    {
        var stick = normalDPad.FeedInput(pointer);
        var isOnPad = _grip == Grip.Held && Vector2.Distance(pointer, _aimingCell.Place.Centre) <= normalDPad.range;

        if (isOnPad || Camera.Main?.CanvasToGround(pointer) is not { } spot)
        {
            TurnTo(CameraManager.Instance.StickToField(stick));
            return;
        }

        TurnTo(spot - aim.Hero.Position);
        normalDPad.Lean(CameraManager.Instance.FieldToStick(aim.Direction));
    }

    private void TurnTo(Vector3 direction)
    {
        if (_aim is not { CanTurn: true } aim)
            return;

        var reached = aim.TargetCount;
        aim.Turn(direction);

        if (aim.TargetCount > reached)
            Sounds.Play("aim.move");
    }

    private void EndAim(bool cast)
    {
        (var aim, _aim) = (_aim!, null);
        trs_aim.SetActive(false);
        trs_aimClock.SetActive(false);
        normalDPad.Hide();
        Sounds.Play(cast ? "aim.fire" : "aim.cancel");

        if (_grip == Grip.Pad)
            SetUIToPersonaSkillUseMod(isAiming: false);

        if (!cast)
            aim.Cancel();
        else if (_grip == Grip.Pad)
            PlayFireBtnEff();

        // Once the persona is on its way, it is the one who brings the cards back.
        if (!cast || !aim.Cast())
            HideExceptHeroCellRecover();

        _aimingCell.OnAimEnded();
    }
}
