namespace Kav.Framework.Components;

/// <summary>Gives the canvas beside it one of the game's fixed places in the drawing order.</summary>
public sealed class UICanvasSortOrder : Component
{
    public CConstants.CanvasSortOrder SortOrder;

    protected override void OnCreated() => Object.Get<Canvas>()?.Order = (int)SortOrder;
}
