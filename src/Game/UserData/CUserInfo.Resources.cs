using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.UserData;

// An amount of -1 means that the server has not told it yet.
public sealed partial class CUserInfo
{
    /// <summary>Fuel recharges up to here; gifts go above it.</summary>
    public readonly Amount<long> CurrentFuelMaxChargingAmount = new(50);

    /// <summary>Fuel that a scan, a level-up or a purchase has brought and the screen has not yet handed over.</summary>
    public long WaitingFuels;

    private readonly Amount<long> _minerals = new(-1);
    private readonly Amount<long> _fuels = new(-1);
    private readonly Amount<long> _skillBooks = new(-1);
    private readonly Amount<long> _equipBoxes = new(-1);
    private readonly Amount<long> _specialPieces = new(-1);
    private readonly Amount<long> _dnas = new(-1);
    private readonly Amount<long> _ge = new(-1);
    private readonly Amount<long> _stars = new(-1);
    private readonly Amount<long> _trophies = new(-1);
    private readonly Amount<long> _sliceFileDisk = new(0);
    private int _chargeSeconds;
    private double _chargeSecondsSetAt;

    public ReadOnlyReactiveProperty<long> Minerals => _minerals;
    public ReadOnlyReactiveProperty<long> Fuels => _fuels;
    public ReadOnlyReactiveProperty<long> SkillBooks => _skillBooks;
    public ReadOnlyReactiveProperty<long> EquipBoxes => _equipBoxes;
    public ReadOnlyReactiveProperty<long> SpecialPieces => _specialPieces;
    public ReadOnlyReactiveProperty<long> DNAs => _dnas;
    public ReadOnlyReactiveProperty<long> Ge => _ge;
    public ReadOnlyReactiveProperty<long> Stars => _stars;
    public ReadOnlyReactiveProperty<long> Trophies => _trophies;
    public ReadOnlyReactiveProperty<long> SliceFileDisk => _sliceFileDisk;

    public void SetMinerals(long amount) => _minerals.Value = amount;
    public void SetFuels(long amount) => _fuels.Value = amount;
    public void SetSkillBooks(long amount) => _skillBooks.Value = amount;
    public void SetEquipBoxes(long amount) => _equipBoxes.Value = amount;
    public void SetSpecialPieces(long amount) => _specialPieces.Value = amount;
    public void SetDNAs(long amount) => _dnas.Value = amount;
    public void SetGe(long amount) => _ge.Value = amount;
    public void SetStars(long amount) => _stars.Value = amount;
    public void SetTrophies(long amount) => _trophies.Value = amount;

    public void AddMinerals(long change) => _minerals.Value += change;
    public void AddSpecialPieces(long change) => _specialPieces.Value += change;

    /// <summary>Starts the countdown to the next fuel charge.</summary>
    public void FuelsChargingRemainTime(int seconds) => (_chargeSeconds, _chargeSecondsSetAt) = (seconds, Time.RealTime);

    /// <summary>Seconds until the next fuel charge. It runs on below zero.</summary>
    public int GetSpinChargingRemainTime() => _chargeSeconds - (int)(Time.RealTime - _chargeSecondsSetAt);

    public void SetUserResource(USER_RESOURCE_TYPE_12 type, long num)
    {
        if (Currency(type) is { } amount)
            amount.Value = num;
    }

    public void SetUserResource(int type, long num) => SetUserResource((USER_RESOURCE_TYPE_12)type, num);

    /// <summary>Adds to a currency or to the material <paramref name="uid"/>. GE and stars are left alone: they arrive as totals.</summary>
    public void AddUserResource(USER_RESOURCE_TYPE_12 type, long num, int uid = 0)
    {
        if (type == MaterialItem)
            SetMaterialQuantity(uid, GetUserResource(type, uid) + num);
        else if (Currency(type == Jackpot ? USER_RESOURCE_TYPE_12.Fuels : type) is { } amount)
            amount.Value += num;
    }

    public void AddUserResource(int type, long num, int uid = 0) => AddUserResource((USER_RESOURCE_TYPE_12)type, num, uid);

    /// <summary>Adds what the server has already paid, at the moment at which the screen shows it.</summary>
    public void HandOver(int type, long num)
    {
        if (IsFuel(type))
            WaitingFuels -= num;

        AddUserResource(type, num);
    }

    /// <summary>A jackpot is paid in fuel.</summary>
    public static bool IsFuel(int type) => (USER_RESOURCE_TYPE_12)type is USER_RESOURCE_TYPE_12.Fuels or Jackpot;

    public void AddUserResources(IEnumerable<CChangedResourcePacket>? changes)
    {
        foreach (var change in changes ?? [])
            AddUserResource(change.resource_type, change.resource_quantity, change.resource_uid);
    }

    public ReadOnlyReactiveProperty<long>? GetUserResourceReactive(USER_RESOURCE_TYPE_12 type) => type switch
    {
        GE => _ge,
        USER_RESOURCE_TYPE_12.Stars => _stars,
        _ => Currency(type),
    };

    public long GetUserResource(USER_RESOURCE_TYPE_12 type) => GetUserResourceReactive(type)?.CurrentValue ?? 0;

    /// <summary>The amount of a currency or of the material <paramref name="uid"/>; -1 for what is not counted that way.</summary>
    public long GetUserResource(USER_RESOURCE_TYPE_12 type, int uid) => type switch
    {
        MaterialItem => GetUserMaterialItem(uid)?.Quantity ?? 0,
        Credit => 0,
        _ => GetUserResourceReactive(type)?.CurrentValue ?? -1,
    };

    public bool CheckEnoughUserResource(USER_RESOURCE_TYPE_12 type, long quantity) =>
        (type == USER_RESOURCE_TYPE_12.Trophies ? _trophies : GetUserResourceReactive(type))?.CurrentValue >= quantity;

    public bool CheckEnoughUserResource(int type, long quantity) => CheckEnoughUserResource((USER_RESOURCE_TYPE_12)type, quantity);

    /// <summary>Adds each change to its currency; a material takes the server's own count.</summary>
    internal void ApplyChanges(IEnumerable<CChangedResourcePacket> changes)
    {
        foreach (var change in changes)
        {
            if (change.IsMaterial())
                SetMaterialQuantity(change.resource_uid, change.current_quantity);
            else
                AddUserResource(change.resource_type, change.resource_quantity);
        }
    }

    /// <summary>Sets the stacks that a reply lists. An entry that is no material costs only itself.</summary>
    internal void SetMaterials(IEnumerable<CChangedResourcePacket> stocks, Func<CChangedResourcePacket, long> quantityOf)
    {
        foreach (var stock in stocks)
        {
            var type = (USER_RESOURCE_TYPE_12)stock.resource_type;

            if (stock.IsMaterial())
                SetMaterialQuantity(stock.resource_uid, quantityOf(stock));
            else
                CLogger.LogError($"잘못된 보상정보가 포함되어 있습니다. {MissingRow.Marked($"type={type}")}");
        }
    }

    private Amount<long>? Currency(USER_RESOURCE_TYPE_12 type) => type switch
    {
        USER_RESOURCE_TYPE_12.Minerals => _minerals,
        USER_RESOURCE_TYPE_12.Fuels => _fuels,
        USER_RESOURCE_TYPE_12.SkillBooks => _skillBooks,
        USER_RESOURCE_TYPE_12.EquipBoxes => _equipBoxes,
        USER_RESOURCE_TYPE_12.SpecialPieces => _specialPieces,
        USER_RESOURCE_TYPE_12.DNAs => _dnas,
        _ => null,
    };
}
