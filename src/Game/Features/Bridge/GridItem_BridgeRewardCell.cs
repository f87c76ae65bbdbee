namespace Kav.Features.Bridge;

/// <summary>One reward of an adventure's mission, ticked once it has been earned.</summary>
public sealed class GridItem_BridgeRewardCell : UiBase
{
    public const string Address = "ui/griditem/griditem_bridgerewardcell";

    private Image sp_Reward = null!;
    private Label txt_Count = null!;
    private SceneObject trs_Cleared = null!;

    public override void SetData(ISetData data) => LoadRewardThumbnail((Data_GridItemBridgeRewardCell)data);

    public void LoadRewardThumbnail(Data_GridItemBridgeRewardCell data)
    {
        RewardUtil.SetRewardInfo(sp_Reward, txt_Count, (int)data.rewardType, data.rewardUID, data.rewardCount);
        trs_Cleared.SetActive(data.isCleared);
    }
}

public sealed class Data_GridItemBridgeRewardCell : ISetData
{
    public USER_RESOURCE_TYPE_12 rewardType;
    public int rewardUID;
    public bool isCleared;
    public int rewardCount;
}
