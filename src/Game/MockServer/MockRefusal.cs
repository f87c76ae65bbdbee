using System.Diagnostics.CodeAnalysis;

namespace Kav.MockServer;

/// <summary>The rules do not allow a request. Its message is the key of a text that tells the player why.</summary>
public class MockRefusalException(string key, int code = ResultCodes.Refused) : Exception(key)
{
    public int Code => code;
}

/// <summary>The player cannot pay.</summary>
/// <param name="id">The item that is meant; 0 for a currency.</param>
public sealed class NotEnoughResourceException(USER_RESOURCE_TYPE_12 type, int id, long current, long change)
    : MockRefusalException(KeyOf(type))
{
    public readonly int type = (int)type;
    public readonly int id = id;
    public readonly long current = current;
    public readonly long change = change;

    public override string ToString() => $"{(CConstants.UserResourceType)type} ({id})was not enough. current: {current}, change: {change}";

    private static string KeyOf(USER_RESOURCE_TYPE_12 type) => type switch
    {
        USER_RESOURCE_TYPE_12.Minerals => "SERVER_SHORT_OF_MINERALS",
        USER_RESOURCE_TYPE_12.Fuels => "SERVER_SHORT_OF_FUEL",
        USER_RESOURCE_TYPE_12.SkillBooks => "SERVER_SHORT_OF_BOOKS",
        USER_RESOURCE_TYPE_12.DNAs => "SERVER_SHORT_OF_DNA",
        USER_RESOURCE_TYPE_12.EquipBoxes => "SERVER_SHORT_OF_EQUIP_BOXES",
        USER_RESOURCE_TYPE_12.SpecialPieces => "SERVER_SHORT_OF_SPECIAL_PIECES",
        USER_RESOURCE_TYPE_12.Stars => "SERVER_SHORT_OF_STARS",
        _ => "SERVER_SHORT_OF_MATERIALS",
    };
}

/// <summary>The shop does not sell that.</summary>
public sealed class NotFoundProductException() : MockRefusalException("SERVER_NO_SUCH_PRODUCT");

/// <summary>The keys of the reasons for which the offline server says no.</summary>
public static class Refusals
{
    public const string NotOwned = "SERVER_NOT_OWNED";
    public const string BadRequest = "SERVER_BAD_REQUEST";
    public const string NotLoggedIn = "SERVER_NOT_LOGGED_IN";
    public const string TopLevel = "SERVER_TOP_LEVEL";
    public const string EmptyName = "SERVER_EMPTY_NAME";
    public const string GearLocked = "SERVER_GEAR_LOCKED";
    public const string GearUnbreakable = "SERVER_GEAR_UNBREAKABLE";
    public const string CargoFull = "SERVER_CARGO_FULL";
    public const string NoHeroLeft = "SERVER_NO_HERO_LEFT";
    public const string ShortOfBoxes = "SERVER_SHORT_OF_LOOTBOXES";
    public const string NoChoice = "SERVER_NO_CHOICE";
    public const string SignChanged = "SERVER_SIGN_CHANGED";
    public const string SignUnchanged = "SERVER_SIGN_UNCHANGED";
    public const string NotEarned = "SERVER_NOT_EARNED";
    public const string AlreadyCollected = "SERVER_ALREADY_COLLECTED";
    public const string NoSuchStage = "SERVER_NO_SUCH_STAGE";
    public const string ScanServiceFailed = "SERVER_SCAN_SERVICE_FAILED";
    public const string DiskFailed = "SERVER_DISK_FAILED";
    public const string Fault = "SERVER_FAULT";

    /// <exception cref="MockRefusalException">The condition does not hold.</exception>
    public static void Unless([DoesNotReturnIf(false)] bool condition, string reason = BadRequest)
    {
        if (!condition)
            throw new MockRefusalException(reason);
    }
}
