namespace Kav.Ui;

/// <summary>Gives templates the words of the string table.</summary>
internal sealed class TemplateTexts : ITextSource
{
    public string? Find(string key) => Words.Find(key);
}
