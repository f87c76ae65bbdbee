namespace Kav.Minigames.Match3;

/// <summary>What the match-3 calls out over its board. Praise and the reshuffle's word hide themselves.</summary>
public sealed class Hud_Match3Words : Component
{
    public const string Address = "ui/minigame/Hud_Match3Words";

    [Child("trs_Complete")]
    public SceneObject CompleteWord = null!;

    [Child("sp_Failed")]
    public SceneObject FailedWord = null!;

    [Child("txt_Skip")]
    public SceneObject tapToSkip = null!;

    [Child("gratzWord")]
    private List<Image> gratzWords = null!;

    private SceneObject NoMoreMatches = null!;
    private SceneObject sp_Ready = null!;
    private SceneObject sp_Go = null!;

    public void ShowReady() => sp_Ready.SetActive(true);

    /// <summary>Answers whether that is a change.</summary>
    public bool ShowGo()
    {
        var isNew = !sp_Go.ActiveSelf;

        sp_Ready.SetActive(false);
        sp_Go.SetActive(true);
        return isNew;
    }

    public void ShowPraise(int word) => ShowAlone(gratzWords[word].Object);

    public void ShowNoMoreMatches() => ShowAlone(NoMoreMatches);

    public void HideAll()
    {
        foreach (var word in Object.Children)
            word.SetActive(false);
    }

    private void ShowAlone(SceneObject word)
    {
        HideAll();
        word.SetActive(true);
    }
}
