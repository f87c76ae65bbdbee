using Engine.Animation;
using Kav.Battle.Rules;

namespace Kav.Features.Lab;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class Panel_Lab_Hero
{
    public Piece_HeroGearCell_Equipped? GetHeroGearEquippedCell(ITEM_MOUNT_CATEGORY_TYPE category) =>
        _slots.GetValueOrDefault(category)?.trs_Cell;
}

public sealed partial class Panel_Lab_Cargo
{
    [Child("trs_ItemInfo")]
    private Animator m_InfoPanelAnimator = null!;

    public void PlayInfoPanelEffect() => m_InfoPanelAnimator.Play("change", 0);
}

public sealed partial class Panel_SoulDiveStatDetail
{
    public Piece_SoulDive_ActorInfo GetCharacterDetailStatWindow(ACTOR_TYPE actor) =>
        actor == ACTOR_TYPE.HERO ? m_HeroInfoPanel : m_PersonaInfoPanel;
}

public sealed partial class SortBar
{
    /// <inheritdoc cref="SetSort"/>
    public void SetOrder(OrderType order) => m_OrderButton.IsOn = order == OrderType.ASC;
}
