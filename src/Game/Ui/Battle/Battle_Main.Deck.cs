using Kav.Battle.Units;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// The two decks of hero cards: large ones that are dragged, and small ones that are chosen with the pad.
public sealed partial class Battle_Main
{
    private static readonly int[] DeckOrder = [2, 0, 3, 1, 4];

    private readonly List<GridItem_BattleHeroCell> modeNormalHeroCellList = [];

    private SceneObject trs_modeNormal = null!;
    private SceneObject trs_modeDPad = null!;
    private SceneObject trs_heroesDeck = null!;
    private ScrollItemContainer<ScrollItem_heroCell> stm_heroCell = null!;

    /// <summary>The heroes in the deck's order; an empty slot is null.</summary>
    private List<CharacterEntity?> modeDPadHeroList = [];

    private bool _hasSpotlight;

    public GridItem_BattleHeroCell TutorialHeroCell => modeNormalHeroCellList[0];

    /// <summary>Puts the menu and the displays away, and lets all other cards step back.</summary>
    public void HideExceptHeroCell(uint entityUID) => SetSpotlight(entityUID);

    /// <summary>
    /// Brings the menu, the displays and the other cards back. Also called for skills that cast themselves, for which nothing was hidden.
    /// </summary>
    public void HideExceptHeroCellRecover() => SetSpotlight(null);

    private void SetSpotlight(uint? entityUID)
    {
        if (_hasSpotlight != entityUID.HasValue)
            switchDPadSkillBtn.Value += _hasSpotlight ? 1 : -1;

        _hasSpotlight = entityUID.HasValue;

        foreach (var cell in modeNormalHeroCellList)
            cell.IsFaded = _hasSpotlight && cell.Entity.uid != entityUID;

        for (var index = 0; index < modeDPadHeroList.Count; index++)
            stm_heroCell[index].IsFaded = _hasSpotlight && modeDPadHeroList[index]?.uid != entityUID;
    }

    private void InitDecks()
    {
        modeDPadHeroList = [.. DeckOrder.Select(_battle.HeroBySlotList.ElementAtOrDefault)];

        foreach (var hero in modeDPadHeroList.OfType<CharacterEntity>())
        {
            var cell = Template.Instantiate<GridItem_BattleHeroCell>("ui/griditem/griditem_battleherocell", trs_heroesDeck);
            modeNormalHeroCellList.Add(cell);
            cell.Init(hero, key: modeNormalHeroCellList.Count);
            cell.Pressed.Subscribe(_ => BeginAim(cell, Grip.Held)).AddTo(this);
            cell.OnPersonaClickedObservable.Subscribe(_ => ShowTutorialSkillIndicator(cell)).AddTo(this);
            cell.DragBegan.Where(_ => _tutorialIndicator is not null).Subscribe(_ => BeginAim(cell, Grip.Held)).AddTo(this);
        }

        stm_heroCell.Init(() => modeDPadHeroList.Count, InitSmallCell);
        stm_heroCell.Refresh();
    }

    private void InitSmallCell(int index, ScrollItem_heroCell cell)
    {
        if (modeDPadHeroList[index] is { } hero)
            cell.Init(hero, key: modeNormalHeroCellList.IndexOf(CellOf(hero)) + 1);
        else
            cell.InitEmpty();
    }

    private void SwitchMode(bool usesPad)
    {
        User.PrefBattleUseDPad = usesPad;
        trs_modeDPad.SetActive(usesPad);
        trs_modeNormal.SetActive(!usesPad);
    }

    private void PlayDeckAppear()
    {
        if (tgl_dpad.IsOn)
            stm_heroCell.Foreach(static (_, cell) => cell.PlayAppear());
        else
            modeNormalHeroCellList.ForEach(static cell => cell.PlayAppear());
    }
}
