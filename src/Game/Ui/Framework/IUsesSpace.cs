namespace Kav.Ui.Framework;

/// <summary>Marks what is played with the space bar, which therefore never presses what Tab has framed there. Enter does.</summary>
public interface IUsesSpace;
