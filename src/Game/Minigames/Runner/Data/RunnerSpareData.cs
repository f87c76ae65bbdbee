using Kav.Assets.Data;

namespace Kav.Minigames.Runner;

/// <summary>A kind of record in which a stage can be noted. No rule reads it.</summary>
public sealed record RunnerTempData(int stageIndex);

/// <summary>A kind of record in which medal times and sector counts can be noted. No rule reads it.</summary>
public sealed record RunnerConfigData(float[] achieveTime, int[] achieveSectorCount, float totalTime);

/// <summary>A template's name and a place: the short form of <see cref="RunnerElementData"/>, which the map does not use.</summary>
public sealed record RunnerMapElementData(string name, Vector3 position);

internal sealed class RunnerTempDataReader : DataAssetReader<RunnerTempData>;

internal sealed class RunnerConfigDataReader : DataAssetReader<RunnerConfigData>;
