using Engine.Assets;
using Kav.Assets.Data;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The runner's stages and the sectors that they are made of, as content/records/minigames/runner_stages.yaml has them.</summary>
public sealed class RunnerStages : ICheckedRecord
{
    public required Dictionary<E_Mode, RunnerStage[]> Modes { get; init; }

    /// <summary>Each is a line that <see cref="RunnerSectorScript"/> reads.</summary>
    public required Dictionary<string, string> Sectors { get; init; }

    public static RunnerStages Load() => AssetStore.Current.Load<RunnerStages>($"{RunnerDefine.Path.AddressableRoot}/Stages.asset");

    /// <summary>A mode with fewer stages repeats its last.</summary>
    /// <exception cref="FormatException">A sector is missing or cannot be read.</exception>
    public RunnerGameManager.RunnerData Build(E_Mode mode, int index, RunnerSetup setup)
    {
        var stage = Modes[mode][Math.Clamp(index, 0, Modes[mode].Length - 1)];
        var (sectors, road) = (new List<RunnerSectorData>(), setup.Road.Kinds[0]);
        var common = setup.Common with
        {
            runSpeed = stage.RunSpeed,
            totalTime = stage.TotalTime,
            phaseRunSpeedMultiple = stage.PhaseRunSpeedMultiple ?? setup.Common.phaseRunSpeedMultiple,
            targetSectorCount = [.. stage.Phases ?? stage.Targets],
            targetCoinCount = stage.Targets,
            targetBossHp = stage.Targets,
        };

        foreach (var (phase, line) in stage.Road.Index())
        {
            foreach (var word in line.Split(' '))
            {
                if (word is [.. var kind, ':'])
                    road = setup.Road.Kinds.Contains(kind) ? kind : throw new FormatException($"There is no road of the kind {kind}.");
                else
                    sectors.Add(new RunnerSectorScript(setup, common, phase, setup.Hero.Start[mode]).Read(SectorNamed(word), road));
            }
        }

        return new(stage.Name, common, new RunnerMapData(sectors));
    }

    public IEnumerable<string> Faults() =>
        Enum.GetValues<E_Mode>()
            .SelectMany(mode => Modes[mode].Index().Select(stage => (stage.Item.Name, Fault: FaultOrSlipOf(mode, stage.Index))))
            .Where(stage => stage.Fault is not null).Select(stage => $"{stage.Name}: {stage.Fault}");

    private string SectorNamed(string name) => Sectors.GetValueOrDefault(name) ?? throw new FormatException($"There is no sector {name}.");

    private string? FaultOrSlipOf(E_Mode mode, int index)
    {
        try
        {
            return FaultOf(mode, index);
        }
        catch (FormatException slip)
        {
            return slip.Message;
        }
    }

    private string? FaultOf(E_Mode mode, int index)
    {
        var setup = RunnerSetup.Load();
        var (_, common, map) = Build(mode, index, setup);
        var finds = map.data.Take(common.targetSectorCount.Sum()).SelectMany(sector => sector.data)
            .Join(setup.Finds.Values, entry => entry.name, find => find.Name, (_, find) => find);
        var (lines, gold) = (Modes[mode][index].Road, common.GetTargetCount(mode).Sum());

        if (common is not { targetSectorCount.Length: 3, targetCoinCount.Length: 3, phaseRunSpeedMultiple.Length: 3, totalTime: > 0 })
            return "It needs a time, and three each of targets, phases and speeds.";

        if (!lines.Take(2).Select(line => line.Split(' ').Count(word => !word.EndsWith(':'))).SequenceEqual(common.targetSectorCount[..2]))
            return "The first two lines of its road must be as long as their phases.";

        return mode switch
        {
            E_Mode.Collect when finds.Sum(find => find.coinValue) is var coins && coins <= gold =>
                $"Its {coins} coins are too few for gold.",
            E_Mode.Boss when finds.Sum(find => find.damage) <= gold || finds.Any(find => find.damage > 0 && gold % find.damage == 0) =>
                "Gold needs a last rocket that does more damage than the boss has left.",
            _ => null,
        };
    }
}

/// <summary>One stage as it is written.</summary>
/// <param name="Name">The key of its name.</param>
/// <param name="Targets">The steps from medal to medal, in what the mode counts.</param>
/// <param name="Road">The names of its sectors, one line for each phase.</param>
/// <param name="Phases">The steps from phase to phase in sectors, where the mode counts something else.</param>
public sealed record RunnerStage(
    string Name, float RunSpeed, float TotalTime, int[] Targets, string[] Road, int[]? Phases, float[]? PhaseRunSpeedMultiple);

internal sealed class RunnerStagesReader : DataAssetReader<RunnerStages>;
