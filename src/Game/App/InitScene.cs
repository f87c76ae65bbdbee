using Kav.Assets;

namespace Kav.App;

/// <summary>The first scene of a run: it sets up what lasts, and makes way for the title.</summary>
public sealed class InitScene : CSceneBase
{
    /// <summary>The address of the scene that follows in the next frame.</summary>
    public string LoginScene { get; set; } = Const.NewLoginScenePath;

    public override void EnterScene(SceneType sceneType) => throw new NotSupportedException("Nothing leads back to the boot scene.");

    protected override void OnCreated()
    {
        InitSceneStart = true;
        DevOption.Initialize();
        CApplicationManager.Place();
    }

    protected override void OnStarted() => Template.LoadScene(LoginScene);
}
