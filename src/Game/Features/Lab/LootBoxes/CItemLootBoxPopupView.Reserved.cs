using Kav.Ui.Hud;

namespace Kav.Features.Lab.LootBoxes;

// Another way to start the sparkles: in the order of the cells.
public sealed partial class CItemLootBoxPopupView
{
    private const int AnimationMilliseconds = 100;

    public bool IsAllRamdonAnimationPlaying => Rewards.TrueForAll(cell => cell.PlayRandomEffect);

    private List<GridItem_LootBoxItemCell> Rewards => stm_Reward.Parent!.AllInChildren<GridItem_LootBoxItemCell>();

    public void PlayRamdonAnimation(int index) => Rewards[index].PlayRandomEffect = true;

    public async Task InstantiateAnimation()
    {
        for (var index = 0; index < Rewards.Count; index++)
        {
            PlayRamdonAnimation(index);
            await this.Delay(AnimationMilliseconds, Clock.Scaled);
        }
    }
}
