using Engine.Animation;

namespace Kav.Features.Scanner.Reels;

/// <summary>The light that whirls in a cell until it opens.</summary>
public sealed class CScanSpawningPresenter : Presenter<CScanSpawningView>
{
    private Animator? currentSpawnObject;

    public void Play()
    {
        currentSpawnObject?.Object.SetActive(false);
        currentSpawnObject = View.Lights.Show(Dice.Effects.Pick(View.SpawningList));
        currentSpawnObject?.Play("idle", 0);
    }

    /// <param name="num">How tense the wait is, from 1 to 3; 0 ends it.</param>
    public void Delay(int num) => currentSpawnObject?.Play(num == 0 ? "idle" : $"idle_{num}");

    /// <summary>Bursts into the symbol, the harder the tenser the wait was.</summary>
    public void Change() => currentSpawnObject?.Play(currentSpawnObject.Current?.Name switch
    {
        "idle" => "change",
        "idle_1" => "disappear_1",
        "idle_2" => "disappear_2",
        "idle_3" => "disappear_3",
        _ => "disappear",
    });

    public void Disappear() => currentSpawnObject?.Play("disappear");
}

/// <summary>The lights of which a cell shows one at random.</summary>
public sealed class CScanSpawningView : View
{
    [TemplateMember]
    public string[] SpawningList { get; private set; } = [];

    internal CellPictures Lights => field ??= new("Lights", Object);
}
