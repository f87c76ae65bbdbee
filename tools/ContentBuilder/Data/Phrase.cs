namespace ContentBuilder.Data;

/// <summary>A value written as a few words, such as "line 6" or "defeat 2 clinker".</summary>
internal readonly struct Phrase(YamlValue source)
{
    private readonly string[] _words = source.Text("").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public int Length => _words.Length;

    /// <summary>The first word; empty if the value is missing.</summary>
    public string Verb => _words.FirstOrDefault("");

    public string Word(int index) => index < Length ? _words[index] : throw source.Error($"{source} is a word short.");

    public double Number(int index) =>
        double.TryParse(Word(index), out var number) ? number : throw source.Error($"'{Word(index)}' in {source} must be a number.");

    public int Int(int index) => Amounts.Whole(Number(index));

    public ContentException Unknown(string known) => source.Error($"'{Verb}' means nothing here. Known: {known}.");
}
