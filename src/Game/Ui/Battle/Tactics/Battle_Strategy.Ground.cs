using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

// The ground: tapping it gives the selected hero a destination, dragging it moves the view.
public sealed partial class Battle_Strategy
{
    /// <summary>How far before the middle of its marker an arrow ends, in canvas units.</summary>
    private const float ArrowGap = 50;

    /// <summary>How far an arrow key moves a hero's destination, in canvas units.</summary>
    private const float KeyStep = 60;
    private const float GlideSpeed = 6;
    private const float GlideEnd = 0.05f;

    private readonly Subject<Unit> onGroundSelectedSubject = new();
    private readonly Dictionary<uint, HeroDestinationData> destinationDataDic = [];

    private TouchArea trs_blocker = null!;
    private SceneObject trs_pathDest = null!;
    private SceneObject trs_pathLine = null!;
    private Vector3 beforeWorldPos;
    private Vector3? _glideTo;

    public Observable<Unit> OnGroundSelectedObservable => onGroundSelectedSubject;

    /// <summary>The origin where the ray misses the ground.</summary>
    public static Vector3 GetWorldPosFromScreenPos(Vector2 screenPos) => Camera.MainCamera.CanvasToGround(screenPos) ?? Vector3.Zero;

    public static Vector2 GetScreenPosFromWorldPos(Vector3 worldPos) => Camera.MainCamera.WorldToCanvas(worldPos);

    public static Vector2 GetUGUIPositionFromScreenPos(UiRect rect, Vector2 screenPos) => rect.ToLocal(screenPos);

    public static Vector2 GetUGUIPositionFromWorldPos(UiRect rect, Vector3 worldPos) =>
        GetUGUIPositionFromScreenPos(rect, GetScreenPosFromWorldPos(worldPos));

    /// <summary>Where the hero would be sent if the player confirmed now.</summary>
    public Vector3? DestinationOf(CharacterEntity hero) => destinationDataDic.GetValueOrDefault(hero.uid)?.worldPos;

    public void DoLerpCameraToDestination(Vector3 destination) => _glideTo = destination.Flat();

    private void BindGround()
    {
        trs_blocker.Pressed.Where(_ => Accepts(TutorialState.AcceptOnlyGroundSelection)).Subscribe(_ => _glideTo = null).AddTo(this);
        trs_blocker.Clicked.Merge(trs_blocker.DragEnded).Where(IsTap).Subscribe(OnGroundTapped).AddTo(this);
        trs_blocker.DragBegan.Subscribe(pointer => beforeWorldPos = GetWorldPosFromScreenPos(pointer.Position)).AddTo(this);
        trs_blocker.Dragged.Where(_ => Accepts(TutorialState.None)).Subscribe(DragView).AddTo(this);
    }

    private void OnGroundTapped(PointerEvent pointer)
    {
        var place = GetWorldPosFromScreenPos(pointer.Position);

        if (!Accepts(TutorialState.AcceptOnlyGroundSelection) || SelectedHero is not { } hero)
            return;

        if (!BattleAreaRestriction.Instance.IsInsideArea(place))
        {
            Sounds.Play("ui.locked");
            return;
        }

        onGroundSelectedSubject.OnNext(default);
        SelectTemplateSelection(None);
        SendTo(hero, place);
    }

    // The spot that was grabbed stays under the pointer.
    private void DragView(PointerEvent pointer) => Camera.StrategyCameraPos = BattleAreaRestriction.Instance.GetAdjustedInsideRect(
        Camera.StrategyCameraPos - (GetWorldPosFromScreenPos(pointer.Position) - beforeWorldPos));

    private void GlideCamera()
    {
        if (_glideTo is not { } target)
            return;

        if (Vector3.Distance(Camera.StrategyCameraPos, target) <= GlideEnd)
            _glideTo = null;
        else
            Camera.StrategyCameraPos = Vector3.Lerp(Camera.StrategyCameraPos, target, Math.Min(Time.UnscaledDelta * GlideSpeed, 1));
    }

    private void SendByArrows(CharacterEntity hero, InputState input)
    {
        var way = new Vector2(Struck(Key.Right) - Struck(Key.Left), Struck(Key.Up) - Struck(Key.Down));

        if (way == Vector2.Zero)
            return;

        var place = GetWorldPosFromScreenPos(GetScreenPosFromWorldPos(DestinationOf(hero) ?? hero.Position) + way * KeyStep);

        SelectTemplateSelection(None);
        SendTo(hero, BattleAreaRestriction.Instance.GetAdjustedPosFromStart(hero.Position, place, 0));

        int Struck(Key key) => input.WasStruck(key) ? 1 : 0;
    }

    private void SendTo(CharacterEntity hero, Vector3 place)
    {
        RemoveDestination(hero);

        var destination = destinationDataDic[hero.uid] = MarkedDestination(hero, place);
        var marker = destination.destinationObject!.Object.Get<TouchArea>()!;

        marker.Clicked.Subscribe(_ => RemoveDestination(hero)).AddTo(marker);
        Sounds.Play("tactics.set");
        ShowNextStep();
    }

    private HeroDestinationData MarkedDestination(CharacterEntity hero, Vector3 place)
    {
        var destination =
            new HeroDestinationData(hero, place) { arrowObject = CopyOf(trs_pathLine), destinationObject = CopyOf(trs_pathDest) };

        destination.Place();
        return destination;
    }

    private void RemoveDestination(CharacterEntity hero)
    {
        if (destinationDataDic.Remove(hero.uid, out var removed))
            removed.Dispose();

        ShowNextStep();
    }

    private void RemoveAllDestinations()
    {
        foreach (var destination in destinationDataDic.Values)
            destination.Dispose();

        destinationDataDic.Clear();
    }

    private void PlaceArrows()
    {
        _dragged?.Place();

        foreach (var destination in destinationDataDic.Values)
            destination.Place();
    }

    /// <summary>Where one hero is to go. A formation's destinations have no arrow or marker: it draws its own.</summary>
    public sealed class HeroDestinationData(CharacterEntity entity, Vector3 worldPos) : IDisposable
    {
        public Vector3 worldPos = worldPos;
        public UiRect? arrowObject;
        public UiRect? destinationObject;

        public CharacterEntity entity { get; } = entity;

        public bool isVisibleData => destinationObject is not null;

        public void Hide() => SetShown(false);

        public void Reveal() => SetShown(true);

        public void Dispose()
        {
            arrowObject?.Object.Destroy();
            destinationObject?.Object.Destroy();
        }

        internal void Place()
        {
            if (arrowObject is not { Parent: { } layer } arrow)
                return;

            var (from, to) = (GetUGUIPositionFromWorldPos(layer, entity.Position), GetUGUIPositionFromWorldPos(layer, worldPos));

            (arrow.AnchoredPosition, destinationObject!.AnchoredPosition) = (from, to);
            arrow.Height = Math.Max(Vector2.Distance(from, to) - ArrowGap, 0);
            arrow.Object.LocalRotation = Angles.Euler(0, 0, float.RadiansToDegrees(MathF.Atan2(from.X - to.X, to.Y - from.Y)));
        }

        private void SetShown(bool isShown)
        {
            arrowObject?.SetActive(isShown);
            destinationObject?.SetActive(isShown);
        }
    }
}
