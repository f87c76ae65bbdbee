using Engine.Animation;
using Kav.Features.Popups;
using Kav.Sound;

namespace Kav.Ui.Hud;

/// <summary>One day of the attendance card and its gift.</summary>
public abstract class AttendanceDay : ISetData
{
    public USER_RESOURCE_TYPE_12 rewardType;
    public int uid;
    public int qty;
    public int day;
    public bool received;
}

public sealed class Data_GriditemAttendanceNormalCell : AttendanceDay;

public sealed class Data_GriditemAttendanceSpecialCell : AttendanceDay;

/// <summary>A day on the attendance card: waiting or stamped. A tap says what its gift is.</summary>
public abstract class AttendanceCell : UiBase
{
    private Image sp_Thumbnail = null!;
    private Image sp_Grade_Mark = null!;
    private Label txt_Cnt = null!;
    private Label txt_Day = null!;

    protected abstract (string Waiting, string Stamping, string Stamped) States { get; }

    private Animator cellAnimator => Object.Get<Animator>()!;

    public override void SetData(ISetData data)
    {
        var day = (AttendanceDay)data;
        var item = day.rewardType == USER_RESOURCE_TYPE_12.PersonaPieces ? null : Tables.ItemData2Table[day.uid];

        sp_Grade_Mark.Object.SetActive(item is not null);
        sp_Grade_Mark.Picture = item is null ? null : RewardUtil.GetGearGradeMark(item.grade);
        sp_Thumbnail.Picture = RewardUtil.GetRewardThumbnail((int)day.rewardType, day.uid);
        txt_Day.Text = Words.With("EVENT_DAILY_DAYS", "{N}", day.day);
        txt_Cnt.SetAmount(day.qty);
        cellAnimator.Play(day.received ? States.Stamped : States.Waiting, 0);

        // The server may count the Echoes that an owner gets, but a persona joins the crew only once.
        var gift = RewardUtil.ComesAs(day.rewardType, day.uid, day.received);
        var qty = gift == day.rewardType ? day.qty : 1;
        Object.Get<Button>()?.Action = () => Popup_ItemRewardInfo.Open(gift, day.uid, qty);
    }

    /// <summary>Stamps the day. The sound begins softly, and its blow falls together with the stamp's.</summary>
    public void SetRecvMark()
    {
        cellAnimator.Play(States.Stamping, 0);
        Sounds.Play("reward.epic");
    }
}

/// <summary>One of the first six days.</summary>
public sealed class Griditem_AttendanceNormalCell : AttendanceCell
{
    protected override (string, string, string) States => ("None", "Get", "Get_On");
}

/// <summary>The last day. A persona stands on it in person, above the Echoes that come in its place.</summary>
public sealed class Griditem_AttendanceSpecialCell : AttendanceCell
{
    private UiRect trs_Gift = null!;
    private UiRect trs_Persona = null!;
    private Image tex_Persona = null!;
    private Label txt_Persona = null!;
    private Image sp_Echo = null!;

    protected override (string, string, string) States =>
        ("Attendance_Special_Idle", "Attendance_Special_Get", "Attendance_Special_Get_On");

    public override void SetData(ISetData data)
    {
        base.SetData(data);

        var day = (AttendanceDay)data;
        var persona = day.rewardType == USER_RESOURCE_TYPE_12.PersonaPieces ? Tables.PersonaBasicTable[day.uid] : null;

        trs_Gift.Object.SetActive(persona is null);
        trs_Persona.Object.SetActive(persona is not null);

        if (persona is null)
            return;

        (tex_Persona.Picture, txt_Persona.Text) = (UiUtil.LoadTexture($"bust/{persona.spine}"), persona.name);
        sp_Echo.Picture = RewardUtil.GetRewardThumbnail((int)day.rewardType, day.uid);
    }
}
