using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

/// <summary>Runs the icon that flies to a counter of the HUD, one at a time, and knows where the counters are.</summary>
public sealed class CRewardModel : Model
{
    private readonly Dictionary<UserResourceType, Vector3> m_UserResourceTargetPositionDict = [];
    private CRewardPlusEffectData? mData;

    public static CRewardModel Current => CModelManager.Instance.Get<CRewardModel>();

    public bool HasData => mData is not null;

    public bool IsForceRewardEffect { get; set; }

    /// <summary>The address of the effect's template; a scatter exists only for fuel and minerals.</summary>
    public static string? GetEffectTemplate(CRewardPlusEffectData data) => (data.RewardEffectType, data.UserResourceType) switch
    {
        (RewardEffectType.Move, _) => "Meta/UI/UI_Hud_Resource_Reward",
        (_, UserResourceType.Fuels) => "Meta/UI/Reward/UI_Btn_Coin",
        (_, UserResourceType.Minerals) => "Meta/UI/Reward/UI_Btn_Food",
        _ => null,
    };

    /// <summary>The first position of a resource stays.</summary>
    public void AddUserResourceTargetPositions(UserResourceType key, Vector3 position) =>
        m_UserResourceTargetPositionDict.TryAdd(key, position);

    public void RemoveUserResourceTargetPositions(UserResourceType key) => m_UserResourceTargetPositionDict.Remove(key);

    public Vector3? GetUserResourceTargetPosition(UserResourceType key) =>
        m_UserResourceTargetPositionDict.TryGetValue(key, out var position) ? position : null;

    public Task RegistData(CRewardPlusEffectData data)
    {
        mData = data ?? throw new ArgumentNullException(nameof(data));
        return InitEffect();
    }

    public void UnregistData() => mData = null;

    public Task InitEffect()
    {
        var data = mData ?? throw new InvalidOperationException(nameof(mData));

        if (!data.IsEnableEffect)
            return Task.CompletedTask;

        // With nothing to show there is nobody to say that it is over, and whoever waits for that would wait for ever.
        if (GetEffectTemplate(data) is { } address)
            Template.Instantiate(address, CBelowHudPanelModel.GetUIRoot()).GetOrAdd<CUserResourceRewardPresenter>().Setup(data);
        else
            data.IsEffectComplete = true;

        StartEffect();
        return Task.CompletedTask;
    }

    public void StartEffect() => (mData ?? throw new InvalidOperationException(nameof(mData))).SetDirty();
}
