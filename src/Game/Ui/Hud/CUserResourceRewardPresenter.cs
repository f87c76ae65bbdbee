using Engine.Assets.Pictures;

namespace Kav.Ui.Hud;

public interface IMoveRectTransform
{
    /// <param name="useWorldPosition">Else it counts from the icon's anchor.</param>
    void SetPosition(Vector3 position, bool useWorldPosition);

    void MoveTo(Vector3 target, float duration);
}

public interface IUserResourceRewardView : IMoveRectTransform
{
    Picture? Icon { set; }
}

/// <summary>A reward on its way: one icon that swoops to a counter, or a scatter that stays where it began.</summary>
public sealed class CUserResourceRewardView : View, IUserResourceRewardView
{
    private const float Dip = 110;

    [Child("trs_Icon")]
    public UiRect IconRectTransform = null!;

    [Child("sp_Icon")]
    public Image? IconStatusImage;

    public Picture? Icon
    {
        set => IconStatusImage?.Picture = value;
    }

    public void SetPosition(Vector3 position, bool useWorldPosition)
    {
        IconRectTransform.LayOut();

        if (useWorldPosition)
            IconRectTransform.Object.Position = position;
        else
            IconRectTransform.AnchoredPosition = position.AsVector2();
    }

    public void MoveTo(Vector3 target, float duration)
    {
        var (icon, start) = (IconRectTransform.Object, IconRectTransform.Object.Position);

        this.Tween(0f, 1, duration, Clock.Unscaled, Place, Ease.InQuad);

        void Place(float share) => icon.Position = Vector3.Lerp(start, target, share) - Vector3.UnitY * (4 * Dip * share * (1 - share));
    }
}

/// <summary>Plays a reward effect and marks its record as complete. It changes no amount: the counters follow the player's data.</summary>
public sealed class CUserResourceRewardPresenter : Presenter<IUserResourceRewardView>
{
    private const float EffectSeconds = 1.2f;

    public void Setup(CRewardPlusEffectData data)
    {
        ArgumentNullException.ThrowIfNull(data);
        data.Subscribe(OnStartReward).AddTo(this);
        data.OnDisposeAsObservable().Subscribe(_ => Object.Destroy()).AddTo(this);
        CPopupModel.Current.TopPopupTagAsObservable().Subscribe(_ => Object.SetAsLastSibling()).AddTo(this);
    }

    public void OnStartReward(CRewardPlusEffectData data)
    {
        if (!data.IsEnableEffect)
            throw new ArgumentException(nameof(data.UserResourceType), nameof(data));

        StartRewardEffect(data).Forget();
    }

    /// <summary>Complete also if it fails or its scene is left, as the screen that waits for it may hold the input lock.</summary>
    public async Task StartRewardEffect(CRewardPlusEffectData data)
    {
        try
        {
            var start = data.StartPosition ?? data.FromRectTransformData?.Position
                ?? throw new InvalidOperationException(nameof(data.FromRectTransformData));

            View.Icon = RewardUtil.GetRewardThumbnail((int)data.UserResourceType, 0);
            View.SetPosition(start, data.UseWorldPosition || data.StartPosition is null);
            await WaitEffect(data);
        }
        finally
        {
            data.IsEffectComplete = true;
        }
    }

    /// <summary>An icon for which no counter is to be seen fades where it is.</summary>
    public async Task WaitEffect(CRewardPlusEffectData data)
    {
        if (data.RewardEffectType == RewardEffectType.Move && TargetOf(data.UserResourceType) is { } target)
            View.MoveTo(target, EffectSeconds);

        await this.DelaySeconds(EffectSeconds, Clock.Unscaled);
    }

    // The counters of the top bar move with every screen, so it is asked where they are now.
    private static Vector3? TargetOf(CConstants.UserResourceType type) =>
        UiManager.Instance.GetMainHud()?.FindRewardTarget(type) is { } point
            ? UICameraManager.Instance.UICamera.ScreenToWorldPoint(point)
            : CRewardModel.Current.GetUserResourceTargetPosition(type);
}
