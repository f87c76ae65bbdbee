using Kav.Ui.Hud;

namespace Kav.Features.Popups;

public sealed class Data_PopupAttendanceEvent : ISetData;

/// <summary>The card of seven daily gifts. Opened on a new day, it stamps that day and brings the gift aboard.</summary>
public sealed class Popup_AttendanceEvent : AnimatedPopup, IStoryKeys
{
    private const int BeforeStampMilliseconds = 1000;
    private const float AfterStampSeconds = 1.5f;
    private const string Art = "Assets/AddressableResources/Attendance";

    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Image sp_EventBG = null!;
    private Image sp_Title = null!;
    private Label txt_Duration = null!;

    [Child("grp_reward_pos")]
    private Dictionary<int, UiRect> dic_reward_pos = null!;

    private readonly List<AttendanceCell> _cells = [];

    protected override string AppearState => "In";

    protected override string DisappearState => "Out";

    private static AttendanceManager Card => AttendanceManager.Instance;

    public override void SetData(ISetData data)
    {
        var lastDay = Card.AttendanceUserInfoInfo?.last_recv_reward_day ?? 0;

        if (Card.AttendanceInfo is { } info)
            ShowEvent(info);

        ShowDays(stampedDays: Card.HaveRecvReward ? lastDay - 1 : lastDay);

        if (Card.HaveRecvReward)
            playRecvMark(lastDay).Forget();
    }

    /// <summary>It comes between the lessons and has no gold button, so Space and Enter put it away.</summary>
    bool IStoryKeys.TryUse(Key key)
    {
        if (key == Key.Escape || !IsShown || UiManager.Instance.TopPopup != this)
            return false;

        Close();
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = Close;
    }

    private static int? NewPersonaOf(int day) =>
        Card.RewardList.Find(reward => reward.day == day) is { reward_type: (int)USER_RESOURCE_TYPE_12.PersonaPieces } gift
        && !CUserInfo.Instance.HasPersona(gift.reward_id)
            ? gift.reward_id
            : null;

    // An event that this version has no pictures for keeps the template's.
    private void ShowEvent(CAttendanceActiveInfoPacket info)
    {
        sp_EventBG.Picture = UiUtil.LoadTexture($"{Art}/{info.event_id}.jpg") ?? sp_EventBG.Picture;
        sp_Title.Picture = UiUtil.LoadTexture($"{Art}/title_{info.event_id}.png") ?? sp_Title.Picture;
        txt_Duration.Text = $"{ServerDates.Minute(info.startdate)} ~ {ServerDates.Minute(info.enddate)}";
        txt_Duration.Object.Parent!.SetActive(!string.IsNullOrEmpty(info.enddate));
    }

    private void ShowDays(int stampedDays)
    {
        _cells.Clear();

        foreach (var place in dic_reward_pos.Values)
            place.Object.DestroyChildren();

        foreach (var (index, reward) in Card.RewardList.Take(dic_reward_pos.Count).Index())
        {
            var isLast = index == dic_reward_pos.Count - 1;
            var address = isLast ? "ui/griditem/griditem_attendancespecialcell" : "ui/griditem/griditem_attendancenormalcell";
            var cell = Template.Instantiate<AttendanceCell>(address, dic_reward_pos[index].Object);
            AttendanceDay day = isLast ? new Data_GriditemAttendanceSpecialCell() : new Data_GriditemAttendanceNormalCell();

            (day.rewardType, day.uid, day.qty) = ((USER_RESOURCE_TYPE_12)reward.reward_type, reward.reward_id, reward.reward_qty);
            (day.day, day.received) = (reward.day, index < stampedDays);
            cell.SetData(day);
            _cells.Add(cell);
        }
    }

    // The waits are the loop's: the server has given the gift, so it is fetched even if the card is taken away meanwhile.
    private async Task playRecvMark(int day)
    {
        using var busy = EventSystemScope.Lock();
        var (loop, newPersona) = (GameLoop.Current, NewPersonaOf(day));

        Card.ResetRecvData();

        if (day < 1)
            return;

        await loop.Delay(BeforeStampMilliseconds, Clock.Unscaled);

        if (_cells.ElementAtOrDefault(day - 1) is var cell && cell != null)
            cell.SetRecvMark();

        var (end, isSentAway) = (Time.Unscaled + AfterStampSeconds, false);

        // Nothing takes presses yet, but whoever has seen the stamp and sends the card away need not do so twice.
        for (; Time.Unscaled < end; await loop.NextFrame())
            isSentAway |= this != null && IsSentAway(InputState.Current);

        if (this != null && newPersona is { } personaId)
            await playGetPersona(personaId);

        await CGameNetwork.Instance.ReadInventory();

        if (this != null && isSentAway)
            Close();
    }

    private bool IsSentAway(InputState input) =>
        input.WasPressed(Key.Escape) || input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)
        || (input.WasPressed() && HitTest.Top(input.Pointer) is var hit && (hit == btn_Close.Object || hit == btn_Background.Object));

    private async Task playGetPersona(int personaId)
    {
        var covered = new List<SceneObject> { Object };

        if (UiManager.Instance.GetMainHud() is { Object: { ActiveSelf: true } hud })
            covered.Add(hud);

        covered.ForEach(view => view.SetActive(false));
        await Popup_FirstTimeAcquiredPersona.Present(personaId);

        foreach (var view in covered.Where(view => view != null))
            view.SetActive(true);
    }
}
