using Engine.Assets.Pictures;

namespace Kav.Framework.Components;

/// <summary>A reward as it is shown.</summary>
public sealed class RewardScriptable
{
    public Picture? icon;
    public int count;
}
