using Engine.Graphics;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

// The hero cards, and the two ways to aim with them: drag and let go, or click (or strike a number), point and click.
public sealed partial class Battle_Main
{
    private const string CastsByHand = "BATTLE_CASTS_BY_HAND";
    private const int CastsToLearn = 3;
    private const float LongestClick = 0.35f;
    private const float ShortestDrag = 24;

    private static readonly int[] DeckOrder = [2, 0, 3, 1, 4];

    private readonly List<GridItem_BattleHeroCell> modeNormalHeroCellList = [];

    private SceneObject trs_heroesDeck = null!;
    private SceneObject trs_aim = null!;
    private UiRect trs_hint = null!;
    private DPad trs_normalDPad = null!;
    private Label txt_aimSkill = null!;
    private Label txt_aimEffect = null!;
    private Label txt_aimHow = null!;

    private PersonaSkillAim? _aim;
    private GridItem_BattleHeroCell _aimingCell = null!;
    private Vector2 _aimStart;
    private float _aimSeconds;
    private bool _isHeld;
    private bool _hasMoved;
    private bool _needsHint;

    public GridItem_BattleHeroCell TutorialHeroCell => modeNormalHeroCellList[0];

    private static float skillChooseTime => Tables.BattleConfigTable.Data.persona_skill_limit_time / 1000f;

    public void HideExceptHeroCell(uint entityUID)
    {
        foreach (var cell in modeNormalHeroCellList)
            cell.IsFaded = cell.Entity.uid != entityUID;
    }

    public void HideExceptHeroCellRecover() => modeNormalHeroCellList.ForEach(static cell => cell.IsFaded = false);

    private void InitDeck()
    {
        _needsHint = Settings.Current.GetInt(CastsByHand) < CastsToLearn;

        foreach (var hero in DeckOrder.Select(_battle.HeroBySlotList.ElementAtOrDefault).OfType<CharacterEntity>())
        {
            var cell = Template.Instantiate<GridItem_BattleHeroCell>("ui/griditem/griditem_battleherocell", trs_heroesDeck);
            modeNormalHeroCellList.Add(cell);
            cell.Init(hero, key: modeNormalHeroCellList.Count);
            cell.OnPersonaClickedObservable.Subscribe(_ => BeginAim(cell, isHeld: true)).AddTo(this);
        }
    }

    private void UpdateHint()
    {
        var ready = _needsHint && !tgl_auto.IsOn
            ? modeNormalHeroCellList.Find(static cell => PersonaSkillAim.IsPossible(cell.Entity))
            : null;

        trs_hint.Object.SetActive(ready != null);

        if (ready != null)
            trs_hint.AnchoredPosition = ready.Place.At(new Vector2(0.5f, 1));
    }

    private void UpdateAiming()
    {
        var input = InputState.Current;

        if (_aim is not null)
        {
            Steer(_aim, input);
            return;
        }

        // The pause menu has the keys while time stands still.
        if (InputLock.Current.IsLocked || Time.Scale == 0 || !IsPlaying)
            return;

        if (input.WasPressed(Key.Space))
            OnPause();
        else if (StruckCell(input) is { } cell)
            BeginAim(cell, isHeld: false);
    }

    private GridItem_BattleHeroCell? StruckCell(InputState input)
    {
        for (var index = 0; index < modeNormalHeroCellList.Count; index++)
        {
            if (input.WasPressed(Key.D1 + index))
                return modeNormalHeroCellList[index];
        }

        return null;
    }

    private void BeginAim(GridItem_BattleHeroCell cell, bool isHeld)
    {
        if (_aim is not null || cell.tutorialBlockInput)
            return;

        if (!PersonaSkillAim.IsPossible(cell.Entity))
        {
            cell.Refuse();
            return;
        }

        _aim = new PersonaSkillAim(cell.Entity);
        (_aimingCell, _aimStart, _aimSeconds, _hasMoved) = (cell, InputState.Current.Pointer, 0, false);
        (txt_aimSkill.Text, txt_aimEffect.Text) = (_aim.Skill.Row.name, _aim.Skill.Row.description);
        trs_aim.SetActive(true);
        trs_normalDPad.Show(cell.Place.Centre);
        trs_normalDPad.SetPadZero();
        HideExceptHeroCell(cell.Entity.uid);
        Sounds.Play("aim.start");
        SetHeld(_aim, isHeld);
    }

    private void SetHeld(PersonaSkillAim aim, bool isHeld)
    {
        _isHeld = isHeld;
        var how = !aim.CanTurn ? "BATTLE_AIM_AROUND" : isHeld ? "BATTLE_AIM_DRAG" : "BATTLE_AIM_POINT";
        txt_aimHow.Text = Tables.ClientStringTable.Get(how);

        // There is nothing to point at.
        if (!isHeld && !aim.CanTurn)
            EndAim(cast: true);
    }

    private void Steer(PersonaSkillAim aim, InputState input)
    {
        _aimSeconds += _aimingCell.tutorialTimeStop ? 0 : Time.UnscaledDelta;
        _hasMoved |= Vector2.Distance(input.Pointer, _aimStart) > ShortestDrag;
        trs_normalDPad.GageValue = 1 - _aimSeconds / skillChooseTime;

        if (_hasMoved && aim.CanTurn)
            TurnTo(aim, input.Pointer);

        var isLetGo = _isHeld && !input.IsHeld();
        var isConfirmed = (!_isHeld && input.WasPressed()) || input.WasPressed(Key.Space) || StruckCell(input) == _aimingCell;

        if (input.WasPressed(PointerButton.Secondary))
            EndAim(cast: false);
        else if (isLetGo && !_hasMoved && _aimSeconds < LongestClick)
            SetHeld(aim, isHeld: false);
        else if (isLetGo || isConfirmed || _aimSeconds >= skillChooseTime)
            EndAim(cast: true);
    }

    // On the pad the pointer is a stick; out on the field the skill goes where it points.
    private void TurnTo(PersonaSkillAim aim, Vector2 pointer)
    {
        var (stick, reached) = (trs_normalDPad.FeedInput(pointer), aim.TargetCount);
        var isOnPad = _isHeld && Vector2.Distance(pointer, _aimingCell.Place.Centre) <= trs_normalDPad.range;

        if (!isOnPad && Camera.Main?.CanvasToGround(pointer) is { } spot)
        {
            aim.Turn(spot - aim.Hero.Position);
            trs_normalDPad.Lean(new Vector2(aim.Direction.X, aim.Direction.Z));
        }
        else
        {
            aim.Turn(new Vector3(stick.X, 0, stick.Y));
        }

        if (aim.TargetCount > reached)
            Sounds.Play("aim.move");
    }

    private void EndAim(bool cast)
    {
        (var aim, _aim) = (_aim!, null);
        trs_aim.SetActive(false);
        trs_normalDPad.Hide();
        Sounds.Play(cast ? "aim.fire" : "aim.cancel");

        if (!cast)
            aim.Cancel();

        // Once the persona is on its way, it is the one who brings the cards back.
        if (!cast || !aim.Cast())
            HideExceptHeroCellRecover();

        if (cast && _needsHint)
        {
            Settings.Current.Set(CastsByHand, Settings.Current.GetInt(CastsByHand) + 1);
            _needsHint = false;
        }

        _aimingCell.OnAimEnded();
    }
}
