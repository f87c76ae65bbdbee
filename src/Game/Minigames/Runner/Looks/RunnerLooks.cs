using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Assets.Data;

namespace Kav.Minigames.Runner;

/// <summary>How everything in the runner looks and moves, as content/records/minigames/runner_looks.yaml has it.</summary>
public sealed class RunnerLooks : ICheckedRecord
{
    public required Dictionary<string, RunnerLook> Looks { get; init; }

    public static RunnerLooks Load() => AssetStore.Current.Load<RunnerLooks>($"{RunnerDefine.Path.AddressableRoot}/Looks.asset");

    public IEnumerable<string> Faults() =>
        RecordFaults.MissingPictures(Looks.Values.SelectMany(look => look.Clips.Values).SelectMany(clip => clip.Addresses))
            .Concat(Looks.Values.Select(look => look.With).OfType<string>().Except(Looks.Keys).Select(name => $"There is no look {name}."));
}

/// <summary>The order in which the runner's sprites are drawn, from the back.</summary>
public enum RunnerDepth
{
    Backdrop, Milestone = 10, Aura, Boss, Fallen, Road, Shadow, Trail, Obstacle, Find, Hound, Dust, Hero, Effect, Storm,
}

/// <summary>The clips of one thing.</summary>
public sealed class RunnerLook
{
    public RunnerDepth Depth { get; init; } = RunnerDepth.Effect;

    /// <summary>The point of the picture that stands on the object, in shares of the picture from its lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Where the pivot stands, from the thing.</summary>
    public Vector2 At { get; init; }

    public Color Color { get; init; } = Color.White;

    public float Additive { get; init; }

    /// <summary>Width over which the picture repeats; without one it is shown once.</summary>
    public float Span { get; init; }

    /// <summary>Another look that plays along, and shows only in the clips that it has too.</summary>
    public string? With { get; init; }

    public required Dictionary<string, RunnerClip> Clips { get; init; }
}

/// <summary>Frames and a motion. Each list of values is spread evenly over the clip's seconds.</summary>
public sealed class RunnerClip
{
    /// <summary>Addresses; one that ends in <c>1-4</c> stands for four.</summary>
    public required string Frames { get; init; }

    public float Seconds { get; init; } = 1;

    /// <summary>With seconds here, the frames repeat at that pace for as long as the clip shows.</summary>
    public float Cycle { get; init; }

    public float[] X { get; init; } = [0];

    public float[] Y { get; init; } = [0];

    public float[] Scale { get; init; } = [1];

    public float[] Wide { get; init; } = [1];

    public float[] Tall { get; init; } = [1];

    public float[] Alpha { get; init; } = [1];

    /// <summary>The picture's angles, in degrees clockwise.</summary>
    public float[] Turn { get; init; } = [0];

    /// <summary>Units up and down, and the seconds of one swing.</summary>
    public Vector2 Bob { get; init; } = new(0, 1);

    /// <summary>How the picture swings: the degrees to both sides, and the seconds of one swing.</summary>
    public Vector2 Sway { get; init; } = new(0, 1);

    public float Tremble { get; init; }

    /// <summary>Seconds for which the picture is white at first.</summary>
    public float Flash { get; init; }

    /// <summary>How fast a repeating picture runs to the right.</summary>
    public float Scroll { get; init; }

    internal IEnumerable<string> Addresses => Frames.Split(' ').SelectMany(word =>
        word.LastIndexOf('_') + 1 is var start && word[start..].Split('-') is [var first, var last]
            ? Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1).Select(number => $"{word[..start]}{number}")
            : [word]);

    internal Flipbook Book =>
        field ??= new([.. Addresses.Select(AssetStore.Current.Load<Picture>)], Cycle > 0 ? Cycle : Seconds, Cycle > 0);
}

internal sealed class RunnerLooksReader : DataAssetReader<RunnerLooks>;
