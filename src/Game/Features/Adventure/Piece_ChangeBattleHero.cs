/*
 * Lets the player rearrange an adventure's squad in a dialog. Open creates the dialog and its
 * piece; SetData then loads the linked heroes into a DeployBoard and puts the present squad in its
 * places. Taps and deploy buttons change only the board, whose Changed event redraws the places,
 * while Refresh updates the spare list. The squad itself is written by OnClickOK alone, so leaving
 * by another way keeps it as it was.
 */
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Features.Bridge;
using Kav.Sound;
using Ondrel;

namespace Kav.Features.Adventure;

public sealed class Data_PieceChangeBattleHero : ISetData
{
    /// <summary>The adventure's squad, which the dialog's button changes in place.</summary>
    public required CBattleSceneConfig battleConfig;
}

/// <summary>Changes the squad between two battles of an adventure. Whoever leaves it cannot come back in that run.</summary>
public sealed class Piece_ChangeBattleHero : UiPiece, IDeployScreen
{
    private static readonly Vector2 WindowSize = new(1700, 900);

    private readonly DeployBoard _board = new();
    [Child("grp_DeploySlot")] private List<Group_DeploySlot> list_DeploySlot = null!;
    private Toggle tgl_CharacterChange = null!;
    private GenericRecyclingScrollRect svl_trs_HeroList = null!;
    private SceneObject txt_NoSpareHero = null!;
    private CBattleSceneConfig _squad = null!;
    /// <summary>
    /// The heroes already used up when the dialog opened; OnClickOK builds the new set from it and
    /// leaves this one unchanged.
    /// </summary>
    private HashSet<int> beforeUsedHeroHash = [];
    /// <summary>
    /// The squad's hero ids at opening, against which OnClickOK finds who has left.
    /// </summary>
    private List<int> battleHeroes = [];
    private List<GridModel_BridgeCell> models = [];

    /// <param name="changed">Runs when the dialog's button has applied the squad.</param>
    public static void Open(CBattleSceneConfig squad, Action? changed = null)
    {
        var ui = UiManager.Instance;
        var confirm = new ButtonInfo(Words.Of("ADVENTURE_CHANGE_HERO_BUTTON_1"));
        var info = new MessageBoxInfo(Words.Of("ADVENTURE_CHANGE_HERO_TITLE"), "", WindowSize, confirm, new(Words.Of("COMMON_CANCEL_TEXT")))
        {
            str_PieceName = "piece_changebattlehero",
            pieceData = new Data_PieceChangeBattleHero { battleConfig = squad },
        };

        var box = ui.DisplayDialogInitPopup(info);
        var piece = (Piece_ChangeBattleHero)ui.DisplayDialogAttachPiece(box, info);

        // The action needs the piece, which exists only once it is attached, so the button is
        // completed here and its info handed to the box again.
        confirm.action = piece.OnClickOK + changed;
        box.SetBtnAction(info);
    }

    // Everything is made anew each time, or a hero who left in an earlier change could come back.
    public override void SetData(ISetData data)
    {
        _squad = ((Data_PieceChangeBattleHero)data).battleConfig;
        (beforeUsedHeroHash, models) = (_squad.usedHeroHash, GridModel_BridgeCell.OfLinkedHeroes());
        // Set silently, or OnChangeCharacterView would run over the models before they are filled.
        tgl_CharacterChange.SetSilently(false);

        foreach (var model in models)
        {
            model.isReplaceWindow = true;
            // Everybody starts at full health; OnLoadBattleTeam then lowers it for squad members
            // with a retained value.
            model.currentHP = model.maxHP = GameStatForUI.CreateWithHeroIdx(model.Hero!.HeroIdx, withPersona: true)
                .GetStat(StatType.max_hp);
            model.Hero.isAdventurePlayed = beforeUsedHeroHash.Contains(model.Hero.HeroId);
        }

        // The order matters: Put can only place heroes whom Reset has listed, and the sort needs
        // the isAdventurePlayed marks that OnLoadBattleTeam completes.
        _board.Reset(models);
        OnLoadBattleTeam();
        Refresh(isSort: true);
    }

    public void DeployReady(GridModel_BridgeCell model, GridItem_BridgeCell? cell)
    {
        // With another hero picked, a tap on a filled place swaps the two through OnClickDeploy,
        // which also plays the sound and refreshes the list.
        if (model.isSlotModel && _board.Picked is { } picked && picked != model)
            OnClickDeploy(model.slotIdx);
        else
            _board.Tap(model);
    }

    public void OnClickDeploy(int destIdx)
    {
        OnDeployment(destIdx);
        Sounds.Play("ui.confirm");
        Refresh(isSort: false);
    }

    public void OnDeployment(int destIdx) => _board.PutPicked(destIdx);

    public void CancelSelection() => _board.Cancel();

    public void OnChangeCharacterView(bool isOn)
    {
        foreach (var model in models)
        {
            model.isPersonaView = isOn;
            model.RefreshCell();
        }
    }

    /// <param name="isSort">Puts the heroes who are used up last, and scrolls to the start.</param>
    public void Refresh(bool isSort)
    {
        // False sorts before true, and the negated power puts the strongest first: fresh heroes of
        // 900 and 1200 and a used one of 2000 come out as 1200, 900, 2000.
        if (isSort)
            _board.SortSpares(model => (model.Hero!.isAdventurePlayed, -model.Hero.GetPower()));

        svl_trs_HeroList.Refresh(_board.Spares.Count, resetScroll: isSort);
        txt_NoSpareHero.SetActive(_board.Spares.Count == 0);
    }

    public void OnLoadBattleTeam()
    {
        // Also holds members without a model here, who therefore count as having left when the
        // squad is applied.
        battleHeroes = [.. _squad.heroesInfoArr.OfType<SpawnHeroInfo>().Select(hero => hero.heroId)];

        foreach (var (slot, hero) in _squad.heroesInfoArr.Index())
        {
            // An empty place, or a hero the player has no model for, leaves the slot free.
            if (hero is null || models.Find(model => model.Hero!.HeroId == hero.heroId) is not { } member)
                continue;

            member.currentHP = _squad.heroesRetainInfoDic.GetValueOrDefault(hero.heroId)?.hp ?? member.maxHP;
            // A fallen member counts as used up as well; |= keeps a mark that SetData has already
            // set.
            member.Hero!.isAdventurePlayed |= member.currentHP <= 0;
            _board.Put(member, slot);
        }
    }

    public void OnClickOK()
    {
        CancelSelection();

        // A battle needs somebody to fight it, and the player may own none of a borrowed squad.
        if (!_board.Deployed.Any())
            return;

        var staying = _board.Deployed.Select(model => model.Hero!.HeroId).ToList();

        _squad.heroesInfoArr = CBattleSceneConfig.GetSpawnHeroInfoByHeroIdxArr(_board.HeroIndexes);
        // With 1 used before, a squad of 2, 3, 4 and a new one of 2, 3, 5, the set becomes 1 and
        // 4.
        _squad.usedHeroHash = [.. beforeUsedHeroHash, .. battleHeroes.Except(staying)];
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        foreach (var (index, slot) in list_DeploySlot.Index())
            (slot.slotIdx, slot.btn_Deployment.Action) = (index, () => OnClickDeploy(index));

        // Each row reads the board's current spares by index, so Refresh must pass on a changed
        // count.
        svl_trs_HeroList.Init(new GenericRecyclingScrollRectDelegate(
            () => new GridItem_BridgeCell_ListViewsHolder(),
            row => row.OnCellActive(_board.Spares[row.Index]), row => row.OnCellDeactive()));
        tgl_CharacterChange.Changed.Subscribe(OnChangeCharacterView).AddTo(this);
        _board.Changed.Subscribe(_ => list_DeploySlot.ForEach(slot => slot.Show(_board))).AddTo(this);
    }

    /// <summary>One place of the squad, with the health that its hero carries.</summary>
    public sealed class Group_DeploySlot : DeployPlace
    {
        public SceneObject trs_BridgeSlot = null!;
        public Image sp_Hp = null!;
        public SceneObject txt_Fallen = null!;

        /// <summary>
        /// Created with the first hero shown in this place, then reused for later ones.
        /// </summary>
        private GridItem_BridgeCell? _cell;

        internal void Show(DeployBoard board)
        {
            var model = board[slotIdx];

            // Comes before the exit for an empty place, which needs its state shown too.
            ShowState(board);
            trs_BridgeSlot.SetActive(model is not null);
            sp_Hp.Object.Parent!.SetActive(model is not null);

            if (model is null)
                return;

            (_cell ??= Template.Instantiate<GridItem_BridgeCell>(GridItem_BridgeCell.Address, trs_BridgeSlot)).SetData(model);
            sp_Hp.Amount = model.currentHP / model.maxHP;
            txt_Fallen.SetActive(model.currentHP <= 0);
        }
    }
}
