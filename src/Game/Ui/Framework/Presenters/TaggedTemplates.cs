using Engine.Assets;

namespace Kav.Ui.Framework;

/// <summary>Finds the template of a tagged popup or panel: the content builder gives each one its tag as a second address.</summary>
public static class TaggedTemplates
{
    /// <summary>The attributes by which the root of a template names its tag.</summary>
    public const string PopupAttribute = nameof(CPopupView.m_PopupTag);
    public const string PanelAttribute = nameof(CBelowHudPanelView.m_PanelTag);

    public static string AliasOf(string attribute, string tag) => $"tagged/{attribute}/{tag}";

    public static string? Find(CConstants.PopupTag tag) => Find(PopupAttribute, tag.ToString());

    public static string? Find(CConstants.BelowHudPanelTag tag) => Find(PanelAttribute, tag.ToString());

    private static string? Find(string attribute, string tag) => AssetStore.Current.Catalogue.Find(AliasOf(attribute, tag))?.Address;
}
