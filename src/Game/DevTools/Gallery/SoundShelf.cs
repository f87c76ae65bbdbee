using Engine.Assets;
using Engine.Audio;
using Kav.Sound;

namespace Kav.DevTools.Gallery;

/// <summary>Every sound and song as a button, a page for each family.</summary>
internal sealed class SoundShelf : IGalleryShelf
{
    private const string SongFolder = "music/";
    private const int SongLayers = 3;
    private const int SmallestFamily = 5;

    public IEnumerable<GalleryPage> Pages()
    {
        var names = AssetStore.Current.Catalogue.OfType(nameof(AudioClip))
            .Select(entry => entry.Address[..^AudioClip.Suffix.Length])
            .Where(name => !name.Contains(".layer") && !name.EndsWith(SongTune.Suffix, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)
            .ToLookup(name => name.Split('.', '/', '_')[0]);

        return names
            .GroupBy(family => family.Count() < SmallestFamily ? "others" : family.Key)
            .Select(page => new GalleryPage("sounds", page.Key, stage => Show(stage, [.. page.SelectMany(family => family)])));
    }

    private static void Show(SceneObject stage, List<string> names)
    {
        SoundManager.Place();
        stage.Own(Disposable.Create(StopSong));
        var keys = names.ConvertAll(name => (Caption: name, Play: (Action)(() => Play(name))));

        if (names[0].StartsWith(SongFolder, StringComparison.Ordinal))
        {
            keys.AddRange(Enumerable.Range(0, SongLayers)
                .Select(mix => ($"Mix {mix + 1}", (Action)(() => SoundManager.Instance.PlayMusic(mix)))));
            keys.Add(("Stop", StopSong));
        }

        Template.Repeat(Template.Instantiate("ui/dev/gallery_sounds", stage).FindByName("stm_Sound")!, keys, (copy, key) =>
        {
            var button = copy.InChildren<Button>()!;
            (button.Label!.Text, button.Action) = key;
        });
    }

    private static void Play(string name)
    {
        if (name.StartsWith(SongFolder, StringComparison.Ordinal))
            Sounds.PlaySong(name[SongFolder.Length..]).Forget();
        else
            Sounds.Play(name);
    }

    private static void StopSong()
    {
        if (SoundManager.Exists)
            SoundManager.Instance.StopMusic();
    }
}
