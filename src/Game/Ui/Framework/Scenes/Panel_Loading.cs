namespace Kav.Ui.Framework;

/// <summary>The tip's words, where the way leads, and for a battle the theme of its stage.</summary>
public sealed class Data_PanelLoading : ISetData
{
    public string tip = "";
    public SceneLoadType sceneType;
    public string resourceKey = "";

    /// <summary>Whether the stage's planet has yet to be won.</summary>
    public bool isGreatLampDark;
}

/// <summary>The general loading screen: a picture, a tip and a gauge. On the way to the login it is plain black.</summary>
public sealed class Panel_Loading : LoadingPanel
{
    public const string Key = "panel_loading";

    private const int CommonPictures = 5;
    private const float DotSeconds = 0.3f;
    private static readonly string[] strloading = ["", ".", "..", "..."];

    private UIRawImage tex_BG = null!;
    private UiRect trs_Root = null!;
    private SceneObject trs_Dwindle = null!;
    private RichText txt_Loading = null!;
    private RichText txt_Tip = null!;
    private Data_PanelLoading? data;
    private Routine? coLoadingTextFX;

    public bool IsActiveLoadingScreen => data is { sceneType: not SceneLoadType.InLogin };

    protected override bool HasGauge => IsActiveLoadingScreen;

    public override void SetData(ISetData data)
    {
        base.SetData(data);
        this.data = (Data_PanelLoading)data;

        tex_BG.Picture = this.data.sceneType switch
        {
            SceneLoadType.InLogin => null,
            SceneLoadType.InBattle => Background(this.data.isGreatLampDark ? $"{this.data.resourceKey}_dim" : this.data.resourceKey),
            _ => Background($"Loading_Common_{Dice.Effects.Range(1, CommonPictures + 1)}"),
        };
        txt_Tip.Text = this.data.tip;
        trs_Root.Object.SetActive(IsActiveLoadingScreen);

        // The pictures of the story have their own people in that corner, and he is often one of them.
        trs_Dwindle.SetActive(this.data.sceneType == SceneLoadType.InBattle);
        coLoadingTextFX?.Stop();
        coLoadingTextFX = IsActiveLoadingScreen ? this.StartRoutine(CountDots) : null;
    }

    private static Engine.Assets.Pictures.Picture? Background(string name) => UiUtil.LoadTexture($"ui/textures/loading/{name}.jpg");

    private async Task CountDots(Routine routine)
    {
        for (var step = 0; routine.IsAlive; step++)
        {
            txt_Loading.Text = Words.Of("LOADING_TEXT") + strloading[step % strloading.Length];
            await routine.DelaySeconds(DotSeconds, Clock.Scaled);
        }
    }
}
