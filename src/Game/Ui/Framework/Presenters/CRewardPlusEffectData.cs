using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

public enum RewardType
{
    COIN,
}

/// <summary>One icon that flies to the counter, or a scatter of them.</summary>
public enum RewardEffectType
{
    Move,
    Explosion,
}

/// <summary>The widget from which an effect starts: its rectangle in its own space, and where it stands.</summary>
public sealed record CRewardEffectRectTransformData(Area Rect, Vector3 Position);

/// <summary>One reward effect. A screen awaits <see cref="WaitRegist"/>, then <see cref="WaitEffect"/>, and disposes it.</summary>
public sealed class CRewardPlusEffectData : IDisposable
{
    private readonly Subject<CRewardPlusEffectData> mTrigger = new();
    private readonly Subject<CRewardPlusEffectData> mOnDispose = new();
    private bool _isDisposed;

    public CRewardPlusEffectData(
        RewardType rewardType,
        RewardEffectType effectType,
        Vector3? startPosition,
        bool useWorldPosition = false,
        bool useButtonEffect = false)
    {
        (RewardType, RewardEffectType, StartPosition, UseWorldPosition) = (rewardType, effectType, startPosition, useWorldPosition);
        UseButtonEffect = useButtonEffect && effectType == RewardEffectType.Explosion;
    }

    public CRewardPlusEffectData(RewardType rewardType, RewardEffectType effectType, UiRect widget, bool useButtonEffect = false)
        : this(rewardType, effectType, null, false, useButtonEffect) =>
        FromRectTransformData = new(widget.Bounds, new Vector3(widget.CanvasBounds.Centre, 0));

    public RewardType RewardType { get; }

    public RewardEffectType RewardEffectType { get; }

    /// <summary>The resource whose counter the effect flies to; with none, no effect runs.</summary>
    public UserResourceType UserResourceType { get; set; } = UserResourceType.Minerals;

    public Vector3? StartPosition { get; }

    public CRewardEffectRectTransformData? FromRectTransformData { get; }

    public bool UseWorldPosition { get; }

    public bool UseButtonEffect { get; }

    /// <summary>The popup that closes when the record is disposed.</summary>
    public PopupTag ClosePopupTag { get; set; }

    public bool IsEffectComplete { get; set; }

    public bool IsEnableEffect => UserResourceType != UserResourceType.None;

    /// <summary>Hears of the effect's start.</summary>
    public IDisposable Subscribe(Action<CRewardPlusEffectData> observer) => mTrigger.Subscribe(observer);

    public Observable<CRewardPlusEffectData> OnDisposeAsObservable() => mOnDispose;

    public void SetDirty() => mTrigger.OnNext(this);

    public Task WaitRegist() => CRewardModel.Current.RegistData(this);

    public async Task WaitEffect() => await GameLoop.Current.Until(() => !IsEnableEffect || IsEffectComplete || _isDisposed);

    public void ClosePopup() => CPopupModel.Current.Close(ClosePopupTag);

    public void UnRegist() => CRewardModel.Current.UnregistData();

    public void Dispose()
    {
        if (_isDisposed)
            return;

        _isDisposed = true;
        ClosePopup();
        mTrigger.Dispose();
        mOnDispose.OnNext(this);
        mOnDispose.Dispose();
        UnRegist();
    }
}
