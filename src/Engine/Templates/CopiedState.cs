using Engine.Ui;

namespace Engine.Templates;

/// <summary>Brings a fresh copy to where its original stands now: what is shown, said, coloured, filled and switched.</summary>
internal static class CopiedState
{
    public static void TakeOver(SceneObject original, SceneObject copy)
    {
        foreach (var component in copy.Components)
        {
            if (original.Get(component.GetType()) is { } source && copy.Get(component.GetType()) == component)
                TakeOver(source, component);
        }

        foreach (var child in copy.Children)
        {
            if (Counterpart(original, child) is not { } source)
                continue;

            TakeOver(source, child);
            child.SetActive(source.ActiveSelf);
        }
    }

    private static SceneObject? Counterpart(SceneObject original, SceneObject child)
    {
        foreach (var candidate in original.Children)
        {
            if (candidate.Original is null && ReferenceEquals(candidate.Origin, child.Origin) && candidate.Name == child.Name)
                return candidate;
        }

        return null;
    }

    private static void TakeOver(Component source, Component target)
    {
        target.Enabled = source.Enabled;

        if ((source, target) is (Graphic drawn, Graphic graphic))
            (graphic.Color, graphic.BottomColor) = (drawn.Color, drawn.BottomColor);

        if ((source, target) is (Control used, Control control))
            control.Interactable = used.Interactable;

        switch (source, target)
        {
            case (Label from, Label to) when from.Text != to.Text: to.Text = from.Text; break;
            case (Image from, Image to): (to.Picture, to.Amount) = (from.Picture, from.Amount); break;
            case (Toggle from, Toggle to) when from.IsOn != to.IsOn: to.SetSilently(from.IsOn); break;
            case (Slider from, Slider to) when from.Value != to.Value: to.SetSilently(from.Value); break;
            case (UiGroup from, UiGroup to): (to.Alpha, to.Interactable) = (from.Alpha, from.Interactable); break;
        }
    }
}
