using Kav.Features.CutEvents;
using Kav.Sound;

namespace Kav.Features.Tutorial;

// What every lesson is made of: the spotlight closes on a control, Dwindle says what to do, and an arrow asks for it.
public sealed partial class EntryTutorialManager
{
    private const float FocusSeconds = 1;

    /// <summary>How far a panel is shrunk when it finds no free corner at its full size.</summary>
    private const float SmallPanelScale = 0.84f;

    /// <summary>From the upper right, where Dwindle's panel hangs, to each corner of the screen.</summary>
    private static readonly Vector2[] Mirrors = [new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    private readonly List<Area> _keptClear = [];

    private Spot? _spot;
    private Task _focusing = Task.CompletedTask;
    private UiRect? _arrow;

    /// <summary>Takes all touches and darkens nothing.</summary>
    private void HoldHands()
    {
        Guide.Visible = Guide.BlockEvent = true;
        Guide.SetToScreenSize();
        _spot = null;
    }

    private void Spotlight(Spot spot)
    {
        HoldHands();

        if (spot.IsRound)
            Guide.SetFocusShapeCircle();
        else
            Guide.SetFocusShapeRect();

        Guide.SetToScreenSize(spot.Hole.Centre);
        (_spot, _focusing) = (spot, Guide.DoFocusSize(spot.Hole.Size, FocusSeconds, enableTouchAfterFocusEnd: false));
    }

    /// <summary>Plays a comic that stays on the screen, and then lets the player at the spot.</summary>
    /// <remarks>Whoever reads faster than Dwindle talks presses the spot at once. That press counts.</remarks>
    private async Task AskFor(int eventId)
    {
        var (lesson, early) = (Lesson, (Vector2?)null);
        var asking = ProcessCutScene(eventId, shouldDestroy: false);

        while (!asking.IsCompleted || !_focusing.IsCompleted)
        {
            await lesson.NextFrame();

            if (InputState.Current.WasPressed() && _spot!.Value.Hole.Contains(InputState.Current.Pointer))
                early = InputState.Current.Pointer;
        }

        await asking;
        Invite();

        if (early is { } place)
            PressFor(place).Forget();
    }

    /// <summary>Presses in the player's place, once the lesson listens.</summary>
    private async Task PressFor(Vector2 place)
    {
        var lesson = Lesson;

        await lesson.NextFrame();
        await lesson.Until(() => !InputState.Current.IsHeld());
        UiEvents.Current.Click(place);
    }

    private Task AskFor(Spot spot, int eventId)
    {
        Spotlight(spot);
        return AskFor(eventId);
    }

    private void Invite()
    {
        var spot = _spot!.Value;

        if (curCM != null)
            curCM.SetActiveBG(false);

        _arrow = SetTutorialArrow(spot.ArrowTip);
        _arrow.Object.LocalRotation = Angles.Euler(0, 0, spot.PointsUp ? 180 : 0);
        _arrow.Object.Add<PointedPlace>().Place = spot.Target.Centre;
        Guide.BlockEvent = false;
        Sounds.Play("ui.toast");
    }

    /// <summary>The player has done as asked: comic, arrow and darkness go, and touches wait for the next request.</summary>
    private void PutAway()
    {
        CloseComic();
        _arrow?.Object.Destroy();
        HoldHands();
    }

    /// <summary>Keeps pointing at an element that a new shape of the window has moved.</summary>
    private async Task FollowTarget()
    {
        if (_spot?.Element is not { } element)
            return;

        await Lesson.AtRest(element);

        if (_spot is not { } spot || spot.Element != element)
            return;

        var way = element.CanvasBounds.Centre - spot.Target.Centre;
        _spot = spot.MovedBy(way);
        Guide.FocusPos += way;

        if (_arrow is { IsAlive: true } arrow)
        {
            arrow.AnchoredPosition += way;
            arrow.Object.Get<PointedPlace>()!.Place += way;
        }
    }

    // Heroes and stages are not always at the same place, so no script could keep a panel off them.
    private async Task KeepPanelsOffSpot()
    {
        await Lesson.EndOfFrame();

        if (_spot is not { } spot || curCM == null)
            return;

        foreach (var cut in curCM.CutEventFramePresenter.Object.AllInChildren<CCutEventCutView>())
            MoveOff(spot, cut.Object.Get<UiRect>()!);
    }

    private void MoveOff(Spot spot, UiRect panel)
    {
        var home = panel.CanvasBounds;

        foreach (var scale in (ReadOnlySpan<float>)[1, SmallPanelScale])
        {
            foreach (var mirror in Mirrors)
            {
                var place = Area.Around((home.Max - home.Size * scale / 2) * mirror, home.Size * scale);

                if (spot.IsHiddenBy(place) || _keptClear.Exists(place.Overlaps))
                    continue;

                panel.Object.LocalScale = new Vector3(scale, scale, 1);
                panel.AnchoredPosition += place.Centre - panel.CanvasBounds.Centre;
                return;
            }
        }
    }
}
