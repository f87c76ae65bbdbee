using System.Reflection;
using ContentBuilder.Pictures.Sheets;
using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>Marks a static method that takes a <see cref="Call"/> as the verb of its name, in small letters.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class VerbAttribute : Attribute;

/// <summary>Carries out drawings on one canvas. The same drawing always gives the same picture.</summary>
internal sealed class Painter(SKCanvas canvas, ArtLibrary library, Frame frame)
{
    private const int DeepestNesting = 200;

    private static readonly Dictionary<string, Action<Call>> Verbs = typeof(Painter).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
        .Where(method => method.IsDefined(typeof(VerbAttribute)))
        .ToDictionary(method => method.Name.ToLowerInvariant(), method => method.CreateDelegate<Action<Call>>());

    private int _depth;

    public SKCanvas Canvas { get; private set; } = canvas;

    public ArtLibrary Library => library;

    public Frame Frame => frame;

    public Palette Palette => library.Palette;

    public Scope Scope { get; private set; } = new();

    public Random Dice { get; set; } = new(1);

    /// <summary>The places that the drawing has named, in texels.</summary>
    public Dictionary<string, Vector2> Spots { get; } = [];

    /// <summary>Texels per unit at the present place in the drawing.</summary>
    public float Density => Canvas.TotalMatrix.MapRadius(1);

    /// <summary>Draws with further named values, which end with the drawing.</summary>
    public void Run(List<Instruction> drawing, IEnumerable<KeyValuePair<string, string>> values)
    {
        var outer = Scope;
        Scope = outer.With(values);
        Run(drawing);
        Scope = outer;
    }

    public void RunOn(SKCanvas other, List<Instruction> drawing)
    {
        var own = Canvas;
        Canvas = other;
        Run(drawing);
        Canvas = own;
    }

    public void Run(List<Instruction> drawing)
    {
        if (++_depth > DeepestNesting)
            throw new FormatException("a part uses itself");

        foreach (var instruction in drawing)
        {
            try
            {
                Run(instruction);
            }
            catch (FormatException fault)
            {
                throw new ContentException(instruction.File, instruction.Row, fault.Message);
            }
        }

        _depth--;
    }

    private void Run(Instruction instruction)
    {
        if (!Verbs.TryGetValue(instruction.Verb, out var verb))
            throw new FormatException($"there is no verb '{instruction.Verb}'");

        var call = new Call(this, Scope.Expand(instruction.Words, Dice), instruction.Body);
        var saved = Canvas.Save();
        verb(call);
        Canvas.RestoreToCount(saved);
        call.Finish();
    }
}
