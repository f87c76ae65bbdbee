using Kav.ScanRules;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Ui.Hud;

// The counters follow the player's amounts for as long as the HUD lives, whether they are shown or not.
public sealed partial class Panel_MainHud
{
    private const int SliceFileDiskItem = 19800000;
    private const int FirstSoulPiece = 19890001;
    private const int LastSoulPiece = 19899998;

    private int m_CurrentSoulPieceID;

    private static float FuelSeconds => ResourceCounter.FuelSeconds(CScanConstans.GAMESTATUS.SPIN);

    public void OnChangeDna(long amount) => Group(DNAs).Counter.Show(amount);

    public void OnChangeSpecialPieces(long amount) => Group(SpecialPieces).Counter.Show(amount);

    public void OnChangeEquipBoxes(long amount) => Group(EquipBoxes).Counter.Show(amount);

    public void OnChangeSkillBooks(long amount) => Group(SkillBooks).Counter.Show(amount);

    public void OnChangeMinerals(long amount) => Group(Minerals).Counter.Show(amount);

    public void OnChangeStars(long amount) => Group(Stars).Counter.Show(amount);

    public void OnChangeTrophies(long amount) => Group(Trophies).Counter.Show(amount);

    public void OnChangeSliceFileDisk(long amount) => Group(SliceFileDisk).Counter.Show(amount, ease: Ease.Linear);

    public void OnChangeEssence(HUD_RESOURCE_TYPE type, long amount) => Group(type).Counter.Show(amount, ease: Ease.Linear);

    public void OnChangeFuels(long amount) => Group(Fuels).Counter.Show(amount, FuelSeconds);

    public void OnChangeFuelsWithTimer(long amount) => Group(FuelsWithTimer).ShowFuel(amount, FuelSeconds);

    /// <summary>The same fuel may fill the old tank and not the new one.</summary>
    public void OnChangeFuelCapacity(long capacity)
    {
        Group(FuelsWithTimer).ShowCapacity(capacity);
        OnChangeFuelsWithTimer(User.Fuels.CurrentValue);
    }

    public void OnChangeSoulPiece(int priceID, long amount)
    {
        if (m_CurrentSoulPieceID == 0 || m_CurrentSoulPieceID == priceID)
            Group(PersonaPieces).txt_Value.SetAmount(amount);
    }

    /// <summary>Chooses the persona whose Echoes are counted.</summary>
    public void ChangeSoulPieceHUD(int price_id)
    {
        if (price_id != m_CurrentSoulPieceID)
        {
            m_CurrentSoulPieceID = price_id;

            if (Tables.ItemData2Table[price_id] is { } item)
                Group(PersonaPieces).tex_Icon.Picture = UiUtil.LoadItemThumbnail(item.icon);
            else
                Log.Error($"item_data2 테이블에 아이템 id: {price_id} 에 해당하는 데이터가 없습니다.");
        }

        OnChangeSoulPiece(price_id, Owned(price_id));
    }

    private static long Owned(int itemId) => User.GetUserResource(USER_RESOURCE_TYPE_12.MaterialItem, itemId);

    private void FollowResources()
    {
        User.DNAs.Subscribe(OnChangeDna).AddTo(this);
        User.SpecialPieces.Subscribe(OnChangeSpecialPieces).AddTo(this);
        User.EquipBoxes.Subscribe(OnChangeEquipBoxes).AddTo(this);
        User.SkillBooks.Subscribe(OnChangeSkillBooks).AddTo(this);
        User.Minerals.Subscribe(OnChangeMinerals).AddTo(this);
        User.Fuels.Subscribe(OnChangeFuels).AddTo(this);
        User.Fuels.Subscribe(OnChangeFuelsWithTimer).AddTo(this);
        User.CurrentFuelMaxChargingAmount.Subscribe(OnChangeFuelCapacity).AddTo(this);
        User.Stars.Subscribe(OnChangeStars).AddTo(this);
        User.Trophies.Subscribe(OnChangeTrophies).AddTo(this);
        User.SliceFileDisk.Skip(1).Subscribe(OnChangeSliceFileDisk).AddTo(this);
        User.ObserveUpdateUserMaterialItem.Subscribe(item => ShowMaterial(item.ItemId)).AddTo(this);

        // Stars buy nothing but heroes.
        User.UserHeroes.Counts.Subscribe(_ => Group(Stars).txt_ToSpend?.SetActive(User.HasHeroToCall)).AddTo(this);

        ShowMaterial(SliceFileDiskItem);
        OnChangeSoulPiece(0, 0);

        for (var essence = Essence_Red; essence <= Essence_Purple; essence++)
            ShowMaterial((int)essence);
    }

    private void ShowMaterial(int itemId)
    {
        if (itemId == SliceFileDiskItem)
            OnChangeSliceFileDisk(Owned(itemId));
        else if ((HUD_RESOURCE_TYPE)itemId is >= Essence_Red and <= Essence_Purple)
            OnChangeEssence((HUD_RESOURCE_TYPE)itemId, Owned(itemId));
        else if (itemId is >= FirstSoulPiece and <= LastSoulPiece)
            OnChangeSoulPiece(itemId, Owned(itemId));
    }
}
