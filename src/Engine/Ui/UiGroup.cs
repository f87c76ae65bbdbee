namespace Engine.Ui;

/// <summary>Fades, greys or switches off everything on and below its object.</summary>
public class UiGroup : Component
{
    public float Alpha { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>How much of their colour the pictures lose, from 0 to 1.</summary>
    public float Grey { get; set; }

    /// <summary>The share of light that is left.</summary>
    public float Dim { get; set; } = 1;

    /// <summary>When false, controls below still catch touches but do nothing.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>When false, touches go through to what lies behind.</summary>
    public bool TakesTouches { get; set; } = true;

    /// <summary>Whether no group on or above the object forbids its use.</summary>
    public static bool Allows(SceneObject target)
    {
        for (var above = target; above != null; above = above.Parent)
        {
            if (above.Get<UiGroup>() is { Enabled: true, Interactable: false })
                return false;
        }

        return true;
    }
}
