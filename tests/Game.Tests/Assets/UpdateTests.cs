/*
 * Ships a game, bakes a changed copy of its content and lets the game update to it from a test
 * server. Publish has to come first, while the current store is still the shipped one;
 * StartUpdated then starts the game, accepts the download and waits for the lobby. Afterwards the
 * tests look at the store and the log for missing pages and errors. StartUpdated also requires
 * that exactly one bundle was requested, so each change must stay within a single bundle.
 */
using System.Text;
using ContentBuilder;
using ContentBuilder.Baking;
using Engine.Assets;
using Engine.Assets.Downloads;
using Engine.Assets.Pictures;
using Game.Tests.App;
using Game.Tests.Online;
using TestServer;

namespace Game.Tests.Assets;

/// <summary>A game that has shipped meets a newer bake of its own content.</summary>
public sealed class UpdateTests : IDisposable
{
    private const string LobbyTemplate = "ui/panel/Panel_LobbyNew";

    private readonly DataFolder _publisher = new();
    private readonly GameServer _server = new();
    private readonly Installation _game = new();

    [Fact]
    public void A_changed_picture_is_fetched_with_all_that_shares_its_page_and_none_is_ever_missing()
    {
        var shipped = AssetStore.Current.Load<Picture>("panel/solid");
        // Eight characters give way to eight, so the texts that mention the page keep their
        // length. Latin1 maps each byte to one character and back, which lets the replacement run
        // over binary assets without harming them.
        var newPage = shipped.Page[..^8] + "00000000";

        // What the builder does when one picture on a page is painted anew.
        Publish(asset => asset.Bundle == AssetStore.Current.Catalogue.Find("panel/solid")!.Bundle,
            (asset, bytes) => (asset with { Address = asset.Address == shipped.Page ? newPage : asset.Address },
                Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(bytes).Replace(shipped.Page, newPage))));

        StartUpdated();

        // The picture has to point to the new page, and that page has to be readable, so both must
        // have come with the same bundle.
        Assert.Equal(newPage, AssetStore.Current.Load<Picture>("panel/solid").Page);
        Assert.Equal(shipped.PageWidth, AssetStore.Current.ReadPage(newPage).Width);

        // What was shown before the update still draws.
        Assert.Equal(shipped.PageWidth, AssetStore.Current.ReadPage(shipped.Page).Width);
        Assert.DoesNotContain(_game.Log.Entries, entry => $"{entry}".Contains("bundle"));
    }

    [Fact]
    public void A_picture_that_an_update_only_moves_within_its_bundle_still_draws()
    {
        var shipped = AssetStore.Current.Load<Picture>("cast/argand");
        // One more byte in this asset moves what the bundle packs behind it, so offsets remembered
        // from the shipped catalogue no longer fit the new bundle.
        Publish(asset => asset.Address == "cast/aleyra", (asset, bytes) => (asset, [.. bytes, 0]));

        StartUpdated();

        Assert.Equal(shipped.PageWidth, AssetStore.Current.ReadPage(shipped.Page).Width);
    }

    [Theory]
    [InlineData("templates")]
    [InlineData("art-kit-panels")]
    public void A_bundle_under_a_new_name_takes_nothing_away_before_it_has_come(string bundle)
    {
        // Only the bundle's name changes; the bytes and addresses of its assets stay the same.
        Publish(asset => asset.Bundle == bundle, (asset, bytes) => (asset with { Bundle = "renamed" }, bytes));

        StartUpdated();

        // Each case looks up an asset from its own bundle: the lobby template for templates, the
        // solid panel for the other.
        Assert.Equal("renamed", AssetStore.Current.Catalogue.Find(bundle == "templates" ? LobbyTemplate : "panel/solid")!.Bundle);
        Assert.Empty(_game.Log.Errors);
    }

    [Fact]
    public void A_template_that_reaches_for_memory_is_refused_by_name_and_the_game_stays_up()
    {
        // The attribute tries to set the private length field of a .NET string through the
        // template. The refusal has to be the only error, and it must name the template, the
        // member and the bundle.
        Publish(asset => asset.Address.Equals(LobbyTemplate, StringComparison.OrdinalIgnoreCase), (asset, bytes) =>
            (asset, Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(bytes).Replace("<txt_Stage ", "<txt_Stage Text._stringLength=\"4000\" "))));

        StartUpdated();

        var error = Assert.Single(_game.Log.Errors).Message;
        Assert.Contains("Panel_LobbyNew", error, StringComparison.OrdinalIgnoreCase);
        Assert.Contains("_stringLength", error);
        Assert.Contains("bundle templates", error);
    }

    public void Dispose()
    {
        // The game is closed before the server that it talks to, and the server before the folder
        // that it serves.
        _game.Dispose();
        _server.Dispose();
        _publisher.Dispose();
    }

    private void StartUpdated()
    {
        // The zone announces the new catalogue version, so it has to be filled in before the game
        // starts and asks for it.
        _server.Zone["category_version"] = "1.0.1";
        _server.Zone["static_server_prefix"] = "";
        _game.StartAgreed(() =>
        {
            _server.Connect();
            AssetDownloads.Current.FreeBytes = () => null;
        });

        // The question whether to download is itself among what an update may bring.
        _game.Pilot.WaitFor(Popup_System.Key);
        // The new catalogue may be known while its bundles are not yet here. The page of the panel
        // must be available even then, because the question is drawn with it.
        Assert.True(AssetStore.Current.Has(AssetStore.Current.Load<Picture>("panel/solid").Page));
        _game.Pilot.Tap($"{Popup_System.Key}/btn_Comp#1");
        _game.Pilot.RunUntil(() => Installation.IsInLobby);
        // One request means that only the changed bundle was fetched and the others were taken
        // from the shipped content.
        Assert.Single(_server["bundle"]);
    }

    /// <summary>Has the builder pack the game's content with some assets changed, and serves the result.</summary>
    private void Publish(Func<AssetEntry, bool> isChanged, Func<AssetEntry, byte[], (AssetEntry, byte[])> change)
    {
        // The store is captured here, so everything below reads the content that was current
        // before the update.
        var (store, folder) = (AssetStore.Current, _publisher.PathOf("baked"));

        // Nobody will ask for the unchanged bundles, so empty files of their names and sizes keep the builder from packing them again.
        SafeFile.Write(Path.Combine(folder, Catalogue.FileName), store.Catalogue.Write());

        foreach (var bundle in store.Catalogue.Bundles)
        {
            using var file = File.Create(Path.Combine(folder, bundle.File));
            file.SetLength(bundle.Size);
        }

        // The writer gets the full list of entries, changed or not, because the new catalogue has
        // to describe them all.
        new BundleWriter(folder).Write(References.Note([.. store.Catalogue.Entries.Select(Bake)]));
        // The folder is handed to the server only when it is completely written.
        _server.Update = folder;

        BakedAsset Bake(AssetEntry entry)
        {
            // An unchanged asset is described by its place in the shipped bundle, file and offset,
            // without being read.
            if (!isChanged(entry))
                return new(entry, Path.Combine(store.Folder, store.Catalogue.BundleOf(entry).File), entry.Offset);

            var (changed, bytes) = change(entry, store.ReadBytes(entry));
            // The file is named after its content, so different bytes cannot overwrite each other.
            var file = _publisher.PathOf($"changed/{ContentHash.Of(bytes)}");
            SafeFile.Write(file, bytes);
            // Size and hash are taken from the changed bytes, since those of the old entry would
            // no longer match. The offset is 0 because the file holds this asset alone.
            return new(changed with { Size = bytes.Length, Hash = ContentHash.Of(bytes) }, file, 0);
        }
    }
}
