using Engine.Assets.Pictures;

namespace Engine.Graphics;

/// <summary>A picture that faces the camera at its object, in front of the world and behind the UI.</summary>
public sealed class WorldSprite : Visual
{
    public Picture? Picture { get; set; }

    /// <summary>In metres; the width follows the picture.</summary>
    public float Height { get; set; } = 1;

    public Color Color { get; set; } = Color.White;

    /// <summary>Among the sprites of its object's layer, a higher one is in front. Higher layers are in front of lower ones.</summary>
    public int Order { get; set; }
}
