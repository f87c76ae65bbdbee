using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Verbs that move, turn, copy or crop the lines below them.</summary>
internal static class PlaceVerbs
{
    /// <summary>at X Y [SCALE [TURN]]; wide= and tall= stretch, and a negative one mirrors.</summary>
    [Verb]
    public static void At(Call call)
    {
        Place(call);
        call.DrawBody();
    }

    /// <summary>about X Y SCALE [TURN]: like at, but the point stays where it is.</summary>
    [Verb]
    public static void About(Call call)
    {
        var pivot = Place(call);
        call.Canvas.Translate(-pivot.X, -pivot.Y);
        call.DrawBody();
    }

    /// <summary>mirror X [Y]: draws twice from that origin, mirrored first; $side is -1, then 1.</summary>
    [Verb]
    public static void Mirror(Call call)
    {
        call.Canvas.Translate(call.Number(), call.Number(0));

        foreach (var side in (string[])["-1", "1"])
        {
            call.Canvas.Scale(-1, 1);
            call.Painter.Run(call.Body, [new("side", side)]);
        }
    }

    /// <summary>around X Y COUNT [START]: draws COUNT times, turned evenly about the point; $i counts.</summary>
    [Verb]
    public static void Around(Call call)
    {
        call.Canvas.Translate(call.Point());
        var count = (int)call.Number();
        call.Canvas.RotateDegrees(call.Number(0));

        for (var index = 0; index < count; index++)
        {
            call.Painter.Run(call.Body, [new("i", $"{index}")]);
            call.Canvas.RotateDegrees(360f / count);
        }
    }

    /// <summary>along COUNT SHAPE: draws at even steps from one end of a line to the other; $i counts, $t runs from 0 to 1.</summary>
    [Verb]
    public static void Along(Call call)
    {
        var count = (int)call.Number();
        using var line = call.Shape();
        using var measure = new SKPathMeasure(line);

        for (var index = 0; index < count; index++)
        {
            var share = index / MathF.Max(1, measure.IsClosed ? count : count - 1);
            using var restore = new SKAutoCanvasRestore(call.Canvas);
            call.Canvas.Translate(measure.GetPosition(share * measure.Length));
            call.Painter.Run(call.Body, [new("i", $"{index}"), new("t", $"{share:0.####}")]);
        }
    }

    /// <summary>clip SHAPE.</summary>
    [Verb]
    public static void Clip(Call call)
    {
        using var shape = call.Shape();
        call.Canvas.ClipPath(shape, antialias: true);
        call.DrawBody();
    }

    internal static SKPoint Place(Call call)
    {
        var (origin, scale) = (call.Point(), call.Number(1));
        call.Canvas.Translate(origin);
        call.Canvas.RotateDegrees(call.Number(0));
        call.Canvas.Scale(scale * call.Option("wide", 1), scale * call.Option("tall", 1));
        return origin;
    }
}
