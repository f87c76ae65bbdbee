namespace Quillmarsh.Corvane;

/// <summary>Operating systems, as the servers number them.</summary>
public enum OS_TYPE
{
    NONE = 0,
    IOS = 1,
    AOS = 2,
    AMAZON = 4,
    MSSTORE = 5,
}

/// <summary>Who vouches for an account, as the servers number them.</summary>
public enum PLATFORM_TYPE
{
    NONE = 0,
    IOS = 1,
    AOS = 2,
    FACEBOOK = 3,
    AMAZON = 4,
    MSSTORE = 5,
    GUEST = 99,
}

public static class PlatformTypeExtensions
{
    public static bool IsValidSignInType(this PLATFORM_TYPE platformType) =>
        platformType is PLATFORM_TYPE.IOS or PLATFORM_TYPE.AOS or PLATFORM_TYPE.FACEBOOK;
}
