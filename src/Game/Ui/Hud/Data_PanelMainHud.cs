namespace Kav.Ui.Hud;

/// <summary>The tab of the lab that the guide button explains.</summary>
public enum ContentSubType
{
    LAB_RENEGADES,
    LAB_SOULS,
    None,
}

/// <summary>What a screen wants the main HUD to show.</summary>
public sealed class Data_PanelMainHud : ISetData;
