namespace ContentBuilder.Data.Cast;

/// <summary>A skill as its source describes it, at one level.</summary>
internal sealed class Move
{
    private static readonly string[] Keys =
    [
        "name", "about", "look", "seconds", "range", "cooldown", "when", "aim", "area", "shot",
        "damage", "hits", "foes", "allies", "self",
    ];

    /// <param name="strength">What damage and healing are multiplied by.</param>
    public Move(YamlValue source, YamlValue combat, double strength = 1)
    {
        Source = source.Only(Keys);
        Area = Area.Read(source["area"], combat["shapes"]);
        Damage = source["damage"].Double(0) * strength;

        // A skill that neither hurts nor heals grows in what it gives instead.
        var giftStrength = Damage == 0 && !source["allies"].Has("heal") ? strength : 1;

        Foes = Gift.ReadAll(source["foes"], combat["effects"], strength, giftStrength: 1);
        Allies = Gift.ReadAll(source["allies"], combat["effects"], strength, giftStrength);
        Self = Gift.ReadAll(source["self"], combat["effects"], strength, giftStrength);
    }

    public YamlValue Source { get; }

    public string Name => Source["name"].Text();

    /// <summary>What its icon and its effect go by.</summary>
    public string Key => Source["look"].Text(Amounts.KeyOf(Name));

    public Area? Area { get; }

    /// <summary>Percent of attack for each hit.</summary>
    public double Damage { get; }

    public int Hits => Source["hits"].Int(1);

    public bool AimsAtAlly => Source["aim"].Text("") == "weakest_ally";

    public Gift[] Foes { get; }

    public Gift[] Allies { get; }

    public Gift[] Self { get; }
}

/// <summary>What a skill gives somebody, for good or ill: an effect of the catalogue, or without one a heal.</summary>
/// <param name="Seconds">0 for an effect that lasts as long as its passive skill holds.</param>
internal sealed record Gift(YamlValue Source, YamlValue? Effect, double Percent, double Seconds)
{
    public bool Ticks => Effect?["ticks"].Bool(false) ?? false;

    public static Gift[] ReadAll(YamlValue gifts, YamlValue effects, double healStrength, double giftStrength) =>
        [.. gifts.Members.Select(gift => Read(gift, effects, healStrength, giftStrength))];

    private static Gift Read(YamlValue source, YamlValue effects, double healStrength, double giftStrength)
    {
        var phrase = new Phrase(source);

        if (source.Key == "heal")
            return new(source, null, phrase.Number(0) * healStrength, 0);

        if (!effects.Has(source.Key))
            throw source.Error($"'{source.Key}' is none of the effects in {effects.File}.");

        return new(source, effects[source.Key], phrase.Number(0) * giftStrength, phrase.Length > 1 ? phrase.Number(2) : 0);
    }
}
