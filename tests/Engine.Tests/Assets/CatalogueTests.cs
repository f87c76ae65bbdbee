/*
 * Checks how a catalogue finds assets by address, what it refuses to read, and how a newer one
 * falls back on an older one while bundles are missing. The first two tests send the sample
 * through Write and Read, so they cover the stored form as well. The third builds two small
 * catalogues and merges them.
 */
using System.Text;
using Engine.Assets;

namespace Engine.Tests.Assets;

public sealed class CatalogueTests
{
    private static readonly Catalogue Sample = new(
        [new BundleInfo("all", "all.bundle", 10, "")],
        [Entry("ui/Panel.prefab", "old/panel"), Entry("config_1.2"), Entry("hit.png"), Entry("hit.ogg"), Entry("fx/spark")]);

    /// <summary>
    /// Case does not matter, and an extension may be left out or added, but not swapped for
    /// another. "hit" fits both a picture and a sound, so it finds neither. In "config_1.2" the
    /// ".2" belongs to the name, so "config_1" does not find it.
    /// </summary>
    [Theory]
    [InlineData("UI/panel.PREFAB", "ui/Panel.prefab")]
    [InlineData("ui/panel", "ui/Panel.prefab")]
    [InlineData("OLD/panel.prefab", "ui/Panel.prefab")]
    [InlineData("fx/spark.prefab", "fx/spark")]
    [InlineData("config_1.2.json", "config_1.2")]
    [InlineData("config_1", null)]
    [InlineData("ui/panel.ogg", null)]
    [InlineData("hit", null)]
    [InlineData("../catalog.json", null)]
    [InlineData("", null)]
    public void Addresses_resolve_after_a_write_and_a_read(string asked, string? found) =>
        Assert.Equal(found, Catalogue.Read(Sample.Write()).Find(asked)?.Address);

    [Theory]
    [InlineData("all.bundle", "../all.bundle")]
    [InlineData("all.bundle", "/etc/passwd")]
    [InlineData("\"size\":10", "\"size\":0")]
    [InlineData("\"offset\":0", "\"offset\":-1")]
    [InlineData("\"bundle\":\"all\"", "\"bundle\":null")]
    [InlineData("\"labels\":[]", "\"labels\":[null]")]
    [InlineData("\"entries\":[", "\"entries\":[null,")]
    [InlineData("hit.png", "HIT.ogg")]
    [InlineData("]}", "")]
    public void A_catalogue_from_outside_is_refused_if_unsound(string part, string replacement)
    {
        // Each part must be spelt just as Write spells it: if nothing were replaced, the catalogue
        // would stay sound and the test would fail. "HIT.ogg" clashes with "hit.ogg", as case does
        // not count.
        var json = Encoding.UTF8.GetString(Sample.Write()).Replace(part, replacement);

        Assert.Throws<AssetException>(() => Catalogue.Read(Encoding.UTF8.GetBytes(json)));
    }

    [Theory]
    [InlineData(false, "old", "new", null)]
    [InlineData(true, "new", "new", "new")]
    public void An_asset_that_moves_to_a_bundle_that_has_yet_to_come_stays_where_it_is(bool hasCome, string moved, string kept, string? added)
    {
        var older = Of([("home", "home-old")], ("moved", "home"), ("kept", "home"));
        var newer = Of([("home", "home-new"), ("away", "away-new")], ("kept", "home"), ("moved", "away"), ("added", "away"));

        // With "away" missing, "moved" is still served from the old file of "home", while "kept"
        // already comes from the new one. The mix therefore holds both files of "home". "added"
        // has no older place to fall back on, so it is not found.
        var mixed = newer.WithStandIns(older, isHere: bundle => hasCome || bundle.Name == "home");

        Assert.Equal((moved, kept, added), (AgeOf("moved"), AgeOf("kept"), AgeOf("added")));

        string? AgeOf(string address) => mixed.Find(address) is { } entry ? mixed.BundleOf(entry).File[^3..] : null;

        static Catalogue Of((string Name, string File)[] bundles, params (string Address, string Bundle)[] assets) => new(
            [.. bundles.Select(bundle => new BundleInfo(bundle.Name, bundle.File, 1, ""))],
            [.. assets.Select(asset => Entry(asset.Address) with { Bundle = asset.Bundle })]);
    }

    private static AssetEntry Entry(string address, params string[] aliases) => new(address, "", "all", 0, 1, "", [], aliases);
}
