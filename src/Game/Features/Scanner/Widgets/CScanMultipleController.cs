namespace Kav.Features.Scanner.Widgets;

/// <summary>Writes a wild's multiplier into the label on the same object.</summary>
public sealed class CScanMultipleController : Presenter<Label>
{
    /// <summary>The theme's colours of the four steps of multipliers.</summary>
    public string[] FontData = [];

    public void SetText(int multiple, int fontIndex) =>
        (View.Text, View.Color) = ($"X{multiple}", Theme.Current.Color(FontData[fontIndex]));
}
