using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.Ui.Battle;

// An icon over every living unit, and the heroes' icons as things to tap and drag.
public sealed partial class Battle_Strategy
{
    /// <summary>A pointer that moves no farther than this between press and release has tapped.</summary>
    private const float LongestTap = 25;

    /// <summary>The shortest order in metres. A drag that ends nearer to its hero changes nothing.</summary>
    private const float ShortestOrder = 1;
    private const float BossIconScale = 1.6f;

    /// <summary>The sides of an icon on which its hero's name may stand, the usual one first.</summary>
    private static readonly Vector2[] NameSides = [-Vector2.UnitY, Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    private readonly Subject<Unit> onHeroIconClickedSubject = new();
    private readonly List<EntityToScreenIconSyncData> _icons = [];

    private SceneObject trs_heroIcon = null!;
    private SceneObject trs_allyIcon = null!;
    private SceneObject trs_enemyIcon = null!;
    private int selectedHeroIdx = None;
    private HeroDestinationData? _dragged;

    public Observable<Unit> OnHeroIconClickedObservable => onHeroIconClickedSubject;

    public CharacterEntity? SelectedHero => heroList.ElementAtOrDefault(selectedHeroIdx);

    public UiRect IconOf(CharacterEntity unit) => _icons.First(icon => icon.entity == unit).uiObject;

    /// <exception cref="InvalidOperationException">The unit is no living hero.</exception>
    public void OnHeroSelected(CharacterEntity hero, bool moveCameraToEntity) =>
        OnHeroSelected(
            heroList.IndexOf(hero) is >= 0 and var index ? index : throw new InvalidOperationException($"ERR {hero.Name} is no living hero"),
            moveCameraToEntity);

    /// <param name="index">Among the living heroes; -1 for none.</param>
    /// <param name="moveCameraToEntity">Whether the view jumps to the hero.</param>
    public void OnHeroSelected(int index, bool moveCameraToEntity)
    {
        selectedHeroIdx = index;

        foreach (var icon in _icons)
            icon.uiObject.Object.Find("selected")?.SetActive(icon.entity == SelectedHero);

        if (moveCameraToEntity && SelectedHero is { } hero)
            Camera.StrategyCameraPos = hero.Position;

        ShowNextStep();
    }

    private static UiRect CopyOf(SceneObject template) => Template.Copy(template, template.Parent).Get<UiRect>()!;

    private static bool IsTap(PointerEvent pointer) => pointer.Button == PointerButton.Primary && pointer.Travel.Length() <= LongestTap;

    private void MakeIcons()
    {
        _icons.ForEach(icon => icon.uiObject.Object.Destroy());
        _icons.Clear();

        foreach (var (index, unit) in BattleManager.Instance.EntityList.Index().Where(each => each.Item.IsAlive))
        {
            var icon = CopyOf(unit.IsHero ? trs_heroIcon : unit.side == SideType.Ally ? trs_allyIcon : trs_enemyIcon);

            _icons.Add(new EntityToScreenIconSyncData(unit, icon, icon.Object.FindByName<Label>("inner_heroName")?.Rect));
            icon.Object.LocalScale = new Vector3(unit.isBoss ? BossIconScale : 1);

            if (unit.IsHero)
                DressHeroIcon(icon.Object, unit, $"heroIcon{index}");
        }

        PlaceIcons();
    }

    private void DressHeroIcon(SceneObject icon, CharacterEntity hero, string name)
    {
        var touch = icon.Get<TouchArea>()!;

        icon.Name = name;
        icon.FindByName<Image>("heroThumb")!.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, hero.Row.icon);
        icon.FindByName<Label>("inner_heroName")!.Text = hero.Row.name;
        icon.FindByName<Image>("inner_heroGage")!.Amount = hero.CurrentHPPerc;
        touch.Clicked.Subscribe(pointer => OnHeroTapped(hero, pointer)).AddTo(touch);
        touch.DragBegan.Subscribe(pointer => BeginDrag(hero, pointer)).AddTo(touch);
        touch.Dragged.Subscribe(MoveDrag).AddTo(touch);
        touch.DragEnded.Subscribe(pointer => DropDrag(hero, pointer)).AddTo(touch);
    }

    private void PlaceIcons()
    {
        foreach (var (unit, icon, _) in _icons)
            icon.AnchoredPosition = GetUGUIPositionFromWorldPos(icon.Parent!, unit.Position);

        for (var index = 0; index < _icons.Count; index++)
            PlaceName(index);
    }

    // In a crowd a name moves to the side of its icon that is free, or to the one on which the least is in its way.
    private void PlaceName(int index)
    {
        if (_icons[index].name is not { } name)
            return;

        var (icon, least) = (_icons[index].uiObject, float.MaxValue);

        foreach (var side in NameSides)
        {
            var offset = side * (icon.Size + name.Size) / 2;
            var covered = CoveredOf(Area.Around(icon.AnchoredPosition + offset, name.Size), index);

            if (covered < least)
                (least, name.AnchoredPosition) = (covered, offset);
        }
    }

    private float CoveredOf(Area place, int nameOf)
    {
        var covered = 0f;

        for (var index = 0; index < _icons.Count; index++)
        {
            if (index == nameOf)
                continue;

            var (_, icon, name) = _icons[index];
            covered += Shared(Area.Around(icon.AnchoredPosition, icon.Size * icon.Object.LocalScale.X));

            // Later names have not found their places yet, and will make way for this one.
            if (index < nameOf && name is not null)
                covered += Shared(Area.Around(icon.AnchoredPosition + name.AnchoredPosition, name.Size));
        }

        return covered;

        float Shared(Area other) => place.Intersect(other) is { IsEmpty: false } both ? both.Width * both.Height : 0;
    }

    private bool Accepts(CharacterEntity hero) => tutorialState == TutorialState.None
        || (tutorialState == TutorialState.AcceptOnlyHeroSelection && hero.heroIdx == tutorialSelectHeroIdx);

    private void OnHeroTapped(CharacterEntity hero, PointerEvent pointer)
    {
        // A lesson that asks for this hero forbids dragging, and takes the attempt for a press.
        if (!Accepts(hero) || isDPadMode || !(IsTap(pointer) || tutorialState == TutorialState.AcceptOnlyHeroSelection))
            return;

        Sound.Sounds.Play("aim.move");
        Choose(SelectedHero == hero && tutorialState == TutorialState.None ? None : heroList.IndexOf(hero));
    }

    private void Choose(int index)
    {
        onHeroIconClickedSubject.OnNext(default);
        OnHeroSelected(index, moveCameraToEntity: false);
    }

    private void BeginDrag(CharacterEntity hero, PointerEvent pointer)
    {
        if (!Accepts(TutorialState.None) || isDPadMode || _dragged is not null)
            return;

        SelectTemplateSelection(None);
        OnHeroSelected(hero, moveCameraToEntity: false);
        destinationDataDic.GetValueOrDefault(hero.uid)?.Hide();
        _dragged = MarkedDestination(hero, hero.Position);
        MoveDrag(pointer);
    }

    private void MoveDrag(PointerEvent pointer) => _dragged?.worldPos =
        BattleAreaRestriction.Instance.GetAdjustedPosFromStart(_dragged.entity.Position, GetWorldPosFromScreenPos(pointer.Position), 0);

    private void DropDrag(CharacterEntity hero, PointerEvent pointer)
    {
        if (_dragged is not { } drag)
        {
            OnHeroTapped(hero, pointer);
            return;
        }

        MoveDrag(pointer);
        EndDrag();

        if (Vector3.Distance(drag.worldPos, hero.Position) > ShortestOrder)
            SendTo(hero, drag.worldPos);
        else
            destinationDataDic.GetValueOrDefault(hero.uid)?.Reveal();
    }

    private void EndDrag()
    {
        _dragged?.Dispose();
        _dragged = null;
    }

    /// <summary>A unit and the icon that follows it, which in a hero's case has a name.</summary>
    public sealed record EntityToScreenIconSyncData(CharacterEntity entity, UiRect uiObject, UiRect? name);
}
