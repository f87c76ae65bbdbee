namespace Kav.App;

/// <summary>Who a build is made for.</summary>
public enum BuildType
{
    Dev,
    Qa,
    Beta,
    Live,
}

/// <summary>The constants of this build.</summary>
public static partial class Const
{
    public static BuildType BuildType => BuildType.Live;
}
