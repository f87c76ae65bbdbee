using Engine.Assets.Pictures;

namespace Engine.Graphics;

/// <summary>A number or a word that pops up at its object, rises and fades. Younger ones are drawn over older ones.</summary>
public sealed class FloatingText : AgingVisual
{
    private const float FadesFrom = 0.7f;

    /// <summary>Stands before the number, if there is one.</summary>
    public string Text { get; set; } = "";

    /// <summary>Shown without making a string of it.</summary>
    public long? Number { get; set; }

    /// <summary>A small line below.</summary>
    public string? Caption { get; set; }

    public Picture? Icon { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>What the letters' feet are coloured, where they differ from their heads.</summary>
    public Color? BottomColor { get; set; }

    public string Font { get; set; } = "bold";

    /// <summary>Height of the letters in canvas units. Hits are 37, critical ones 62.</summary>
    public float FontSize { get; set; } = 37;

    /// <summary>Rays and a hot edge, for a critical hit.</summary>
    public bool Burst { get; set; }

    public float Life { get; set; } = 1;

    /// <summary>How far the text climbs in its whole life, in metres.</summary>
    public float Rise { get; set; } = 0.9f;

    public override bool Finished => Age >= Life;

    public float Alpha => 1 - Vectors.InverseLerp(FadesFrom * Life, Life, Age);

    /// <summary>The text's size now, as a factor: it overshoots, then settles.</summary>
    public float Pop => Age < 0.1f ? float.Lerp(0.4f, 1.35f, Age / 0.1f) : float.Lerp(1.35f, 1, Vectors.InverseLerp(0.1f, 0.22f, Age));

    public Vector3 Anchor => Object.Position + Vector3.UnitY * (Rise * Age / Life);

    /// <summary>How far it was moved aside on the canvas when it first showed, to keep clear of others.</summary>
    internal Vector2? Sidestep { get; set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Sidestep = null;
    }
}
