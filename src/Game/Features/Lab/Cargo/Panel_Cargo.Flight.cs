using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.Cargo;

// The show of a break-down: the gear falls into the disk, the disk grinds, and what is left flies to the HUD.
public sealed partial class Panel_Cargo
{
    private const float DialogGoneSeconds = 0.3f;
    private const float PieceGapSeconds = 0.03f;
    private const float GrindSeconds = 2.4f;
    private const float RewardsLeaveSeconds = 3.5f;
    private const float FlightSeconds = 0.5f;
    private const float ArrivalSeconds = 0.3f;
    private const float AfterglowSeconds = 0.5f;
    private const float RewardSpacing = 190;
    private const float RewardSide = 176;

    private UiRect trs_Disk = null!;

    [Child("UI_RewardGrid")]
    private UiRect m_TargetAreaReward = null!;

    private List<(string Icon, Area Place)> PiecesOnTheTable() =>
    [
        .. stm_Target.Parent!.AllInChildren<GridItem_DecompMaterial>()
            .Zip(Heap.Gears, (cell, gear) => (gear.HeroItemData!.icon, cell.Object.Get<UiRect>()!.CanvasBounds)),
    ];

    private async Task UpdateResourceEffect(List<(string Icon, Area Place)> pieces, (long Mineral, Dictionary<int, long> Items) remains)
    {
        var disk = trs_Disk.CanvasBounds.Centre;

        foreach (var (index, (icon, place)) in pieces.Index())
            FeedToDisk(Spawn(new() { icon = icon }, place), disk, DialogGoneSeconds + index * PieceGapSeconds, index).Forget();

        m_DecompositionAnimator.Play("Press", 0);
        await this.DelaySeconds(GrindSeconds / 2, Clock.Unscaled);
        Sounds.Play("grow.forge");
        await this.DelaySeconds(GrindSeconds / 2, Clock.Unscaled);
        Sounds.Play("grow.break");

        var rewards = RewardsOf(remains);

        var cells = rewards.Select((reward, index) => Spawn(
            reward.Look, Area.Around(disk + new Vector2((index - (rewards.Count - 1) / 2f) * RewardSpacing, 0), new(RewardSide)))).ToList();

        await this.DelaySeconds(RewardsLeaveSeconds - GrindSeconds, Clock.Unscaled);

        foreach (var (cell, (_, counter, amount)) in cells.Zip(rewards))
            await FlyToHud(cell, counter, amount);

        await this.DelaySeconds(AfterglowSeconds, Clock.Unscaled);
    }

    private static List<(GridModel_DecompMaterial Look, HUD_RESOURCE_TYPE Counter, long Amount)> RewardsOf(
        (long Mineral, Dictionary<int, long> Items) remains)
    {
        List<(GridModel_DecompMaterial, HUD_RESOURCE_TYPE, long)> rewards = [];

        if (remains.Items.LastOrDefault() is { Value: > 0 } material)
            rewards.Add((new() { icon = MaterialRow(material.Key)?.icon ?? "" }, HUD_RESOURCE_TYPE.SliceFileDisk, material.Value));

        if (remains.Mineral > 0)
            rewards.Add((new() { resource_type = USER_RESOURCE_TYPE_12.Minerals }, HUD_RESOURCE_TYPE.Minerals, remains.Mineral));

        return rewards;
    }

    private UiRect Spawn(GridModel_DecompMaterial look, Area place)
    {
        var cell = Template.Instantiate<GridItem_DecompMaterial>("ui/griditem/griditem_decompmaterial", m_TargetAreaReward.Object);
        var rect = cell.Object.Get<UiRect>()!;

        cell.SetData(look);
        rect.Pin(new Vector2(0.5f), m_TargetAreaReward.ToLocal(place.Centre), place.Size);
        return rect;
    }

    private async Task FeedToDisk(UiRect piece, Vector2 disk, float delay, int step)
    {
        await piece.DelaySeconds(delay, Clock.Unscaled);
        await Fly(piece, disk, Ease.InQuad);
        Sounds.PlayInRun("ui.count", step / 2);
    }

    private async Task FlyToHud(UiRect cell, HUD_RESOURCE_TYPE counter, long amount)
    {
        var hud = Ui.GetMainHud()!;

        Sounds.Play("reward.fly");
        await Fly(cell, hud.GetIconPosition((int)counter), Ease.InQuint);
        hud.dic_Resources[(int)counter].ShowGain(amount, "Hit");
        await this.DelaySeconds(ArrivalSeconds, Clock.Unscaled);
    }

    // It shrinks to half its size on the way, and is gone when it arrives.
    private async Task Fly(UiRect cell, Vector2 goal, Ease ease)
    {
        var (from, to, size) = (cell.AnchoredPosition, m_TargetAreaReward.ToLocal(goal), cell.SizeDelta);

        await cell.Tween(0, 1, FlightSeconds, Clock.Unscaled, Move, ease);
        cell.Object.Destroy();

        void Move(float share) => (cell.AnchoredPosition, cell.SizeDelta) = (Vector2.Lerp(from, to, share), size * (1 - share / 2));
    }
}
