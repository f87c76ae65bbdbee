using Kav.Assets.Data;

namespace Kav.Minigames.Runner;

/// <summary>A kind of record in which a stage can be noted. No rule reads it.</summary>
public sealed record RunnerTempData(int stageIndex);

/// <summary>A kind of record in which medal times and sector counts can be noted. No rule reads it.</summary>
public sealed record RunnerConfigData(float[] achieveTime, int[] achieveSectorCount, float totalTime);

/// <summary>A template's name and a place: the short form of <see cref="RunnerElementData"/>, which the map does not use.</summary>
public sealed record RunnerMapElementData(string name, Vector3 position);

// A depth of an element's own, which no sector asks for.
public sealed partial record RunnerElementData
{
    public string layerName { get; init; } = "Default";

    public int layerOrder { get; init; }
}

public sealed partial record RunnerBossSkillData
{
    public Vector3 scale { get; init; } = Vector3.One;
}

public abstract partial class RunnerMapElement
{
    /// <summary>Moves it to a named layer of the picture. The runner's picture has only numbered depths.</summary>
    public virtual void SetLayer(string layerName)
    {
    }

    public virtual void SetLayerOrder(int layerOrder)
    {
    }
}

public sealed partial class RunnerMapRoad
{
    public override void SetLayerOrder(int layerOrder) => render.Order = layerOrder;
}

public partial class RunnerMapObstacle
{
    public override void SetLayerOrder(int layerOrder) => SkeletonAnim?.Sprite.Order = layerOrder;

    /// <summary>Plays a clip once the present one has ended.</summary>
    public void AddAnimation(string name, bool loop, Action? callback = null) =>
        AddEvent(() => SkeletonAnim?.Play(name, loop, callback));

    /// <summary>Is called once, when the present clip ends.</summary>
    public void AddEvent(Action callback) => SkeletonAnim?.Ended += callback;
}

internal sealed class RunnerTempDataReader : DataAssetReader<RunnerTempData>;

internal sealed class RunnerConfigDataReader : DataAssetReader<RunnerConfigData>;
