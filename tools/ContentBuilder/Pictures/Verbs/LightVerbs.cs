using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Light without edges.</summary>
internal static class LightVerbs
{
    /// <summary>glow COLOUR X Y RADIUS [WIDE TALL]: round light, added to what lies below.</summary>
    [Verb]
    public static void Glow(Call call) => Soft(call, SKBlendMode.Plus);

    /// <summary>haze COLOUR X Y RADIUS [WIDE TALL]: the same laid over it, for shadows, mist and light on empty ground.</summary>
    [Verb]
    public static void Haze(Call call) => Soft(call, SKBlendMode.SrcOver);

    /// <summary>beam COLOUR X Y TURN LENGTH SPREAD: a wedge of light, soft at its sides; turn 0 points right.</summary>
    [Verb]
    public static void Beam(Call call)
    {
        var colour = call.Colour();
        call.Canvas.Translate(call.Point());
        var (turn, length, spread) = (call.Number(), call.Number(), call.Number());
        call.Canvas.RotateDegrees(turn - spread / 2);

        var clear = colour.WithAlpha(0);
        using var across = SKShader.CreateSweepGradient(default, [clear, colour, colour, clear], SKShaderTileMode.Clamp, 0, spread);
        using var outwards = SKShader.CreateRadialGradient(default, length, [SKColors.White, clear], SKShaderTileMode.Clamp);
        using var shader = SKShader.CreateCompose(across, outwards, SKBlendMode.DstIn);
        using var paint = new SKPaint { Shader = shader, BlendMode = call.Blend(SKBlendMode.Plus) };
        call.Canvas.DrawArc(new SKRect(-length, -length, length, length), 0, spread, useCenter: true, paint);
    }

    private static void Soft(Call call, SKBlendMode blend)
    {
        var colour = call.Colour();
        call.Canvas.Translate(call.Point());
        var radius = call.Number();
        call.Canvas.Scale(call.Number(1), call.Number(1));

        SKColor[] falling = [colour, colour.Faded(.66f), colour.Faded(.38f), colour.Faded(.19f), colour.Faded(.06f), colour.Faded(0)];
        using var shader = SKShader.CreateRadialGradient(default, radius, falling, [0, .14f, .3f, .48f, .72f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = call.Blend(blend) };
        call.Canvas.DrawCircle(0, 0, radius, paint);
    }
}
