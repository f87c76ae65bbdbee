using Kav.Sound.Global;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Hud;

/// <summary>A counter of one resource that stands by itself: it counts up, flashes each change, and is where rewards fly to.</summary>
public sealed partial class CUserResourcePresenter : Presenter<IUserResourceView>
{
    private UserResourceType m_Type;

    /// <summary>The amount that the text shows or is counting towards.</summary>
    private long _amount;

    /// <summary>Whether the last change was a rise.</summary>
    public bool IsPlus { get; private set; }

    public bool IsReward => true;

    public static string GetString(long change, bool isPlus) => $"{(isPlus ? "+" : "")}{CMiscFunc.ChangeNumberToString(change)}";

    public static int GetIndexByUserResourceType(UserResourceType type) => (int)type - 1;

    /// <summary>Minerals and fuel follow the player's amounts by themselves.</summary>
    public void Setup()
    {
        var rewards = CRewardModel.Current;

        (m_Type, _amount) = (View.UserResourceType, View.GetUserResourceTextToNumber());
        View.RewardEffectTarget.LayOut();
        rewards.AddUserResourceTargetPositions(m_Type, new Vector3(View.RewardEffectTarget.CanvasBounds.Centre, 0));
        Add(Disposable.Create(() => rewards.RemoveUserResourceTargetPositions(m_Type)));
        View.SetEffectText("", Color.White);

        if (m_Type is UserResourceType.Minerals or UserResourceType.Fuels)
            SetUserInfoStream(m_Type == UserResourceType.Fuels ? CUserInfo.Instance.Fuels : CUserInfo.Instance.Minerals);
    }

    public void Setup(Observable<int>? amounts) => Setup(amounts?.Select(amount => (long)amount));

    public void Setup(Observable<long>? amounts)
    {
        Setup();

        if (amounts is not null)
            SetUserInfoStream(amounts);
    }

    public void Setup(long amount)
    {
        Setup();
        Write(_amount = amount);
    }

    /// <summary>Flashes the change that leads to this amount, and answers whether it is a rise.</summary>
    public bool StartEffect(long amount)
    {
        var change = GetChangedValue(amount);
        (_amount, IsPlus) = (amount, change > 0);

        if (change == 0 || !Object.ActiveInHierarchy)
            return IsPlus;

        View.EffectAnimation.SetActive(false);
        View.EffectAnimation.SetActive(true);
        View.SetEffectText(GetString(change, IsPlus), View.EffectTextColorContainer.GetColor(GetIndexByUserResourceType(m_Type)));

        if (IsPlus)
            SoundManager.Instance.PlayUISound(GlobalSoundType.ResourcesIncrease);

        return IsPlus;
    }

    /// <summary>Counts from the last amount, however far the text has come on its way there.</summary>
    public long GetChangedValue(long amount) => amount - _amount;

    protected override void OnEnabled() => View.EffectAnimation.SetActive(false);

    private void SetUserInfoStream(Observable<long> amounts)
    {
        amounts.Take(1).Subscribe(first => _amount = first).AddTo(this);
        amounts.Skip(1).Subscribe(amount => StartEffect(amount)).AddTo(this);
        amounts.TweenToConstDuration(USER_RESOURCE_TWEEN_DURATION, () => IsPlus).Subscribe(step => Write(step.Value)).AddTo(this);
    }

    private void Write(long amount) => View.SetUserResourceText(CMiscFunc.ChangeNumberToString(amount));
}

/// <summary>What a resource counter's presenter needs of its widgets.</summary>
public interface IUserResourceView
{
    UserResourceType UserResourceType { get; }

    /// <summary>Plays whenever it is activated.</summary>
    SceneObject EffectAnimation { get; }

    UIColorContainer EffectTextColorContainer { get; }

    UiRect RewardEffectTarget { get; }

    void SetUserResourceText(string text);

    void SetEffectText(string text, Color color);

    long GetUserResourceTextToNumber();
}

/// <summary>The widgets of a resource counter.</summary>
public sealed class CUserResourceView : View, IUserResourceView
{
    [Child("txt_Amount")]
    public Label? UserResourceText;

    [Child("btn_Tooltip")]
    public Button? TooltipButton;

    [Child("btn_Shop")]
    public Button? ShopButton;

    [Child("txt_Change")]
    public Label? EffectText;

    private SceneObject trs_Effect = null!;
    private UiRect sp_Icon = null!;

    public UserResourceType UserResourceType { get; set; } = UserResourceType.None;

    public SceneObject EffectAnimation => trs_Effect;

    public UIColorContainer EffectTextColorContainer => Object.Get<UIColorContainer>()!;

    public UiRect RewardEffectTarget => sp_Icon;

    public void SetUserResourceText(string text) => CUIFunc.SetText(UserResourceText, text);

    public void SetEffectText(string text, Color color)
    {
        CUIFunc.SetText(EffectText, text);
        CUIFunc.SetColor(EffectText, color);
    }

    public long GetUserResourceTextToNumber() => long.TryParse(UserResourceText?.Text.Replace(",", ""), out var number) ? number : 0;
}
