using System.Reflection;
using Engine.Assets;
using Engine.Graphics;

namespace Ondrel;

/// <summary>The root component of a scene, with its cameras and its container.</summary>
public class MonoScene : MonoObject
{
    private const string MainCamera = "MainCamera";

    /// <summary>Whether activating it frees unused assets and names the cameras.</summary>
    public bool MainScene = true;

    private CancellationTokenSource? cancellationTokenSource;

    public Camera? SceneCamera { get; private set; }

    public IContainer? Container { get; private set; }

    public virtual IEnumerable<Camera> OverlayCameras => [];

    /// <summary>A token that is cancelled at the next deactivation.</summary>
    public CancellationToken CancellationToken => (cancellationTokenSource ??= new()).Token;

    public void SetSceneCamera(Camera? camera) => SceneCamera = camera;

    public override void Initialize(SafeOverloading? safeOverloading) => Initialize(SceneContext.Container, null);

    public virtual void Initialize(IContainer? container, SafeOverloading? safeOverloading)
    {
        base.Initialize(null);
        Container = container;
    }

    public override async Task Activate()
    {
        if (Active.CurrentValue)
            return;

        if (MainScene)
            AssetStore.Current.ReleaseAll();

        await base.Activate();

        if (MainScene)
            SetupCamera();
    }

    public void SetupCamera()
    {
        if (SceneCamera == null)
            return;

        (SceneCamera.Object.Tag, SceneCamera.Object.Name) = (MainCamera, MainCamera);

        foreach (var (index, overlay) in OverlayCameras.Index())
            (overlay.Object.Tag, overlay.Object.Name) = ("Untagged", $"OverlayCamera_{index}");
    }

    protected override void OnDeactivate()
    {
        using var ending = cancellationTokenSource;

        cancellationTokenSource = null;
        ending?.Cancel();
    }
}

/// <summary>Holds the container that scenes take unless they are given another.</summary>
public sealed class SceneContext
{
    private IContainer? _container;

    public static IContainer? Container
    {
        get => GameLoop.Current.Service<SceneContext>()._container;
        set => GameLoop.Current.Service<SceneContext>()._container = value;
    }
}

/// <summary>Marks the method of a <see cref="MonoScene"/> that runs when the program begins in its scene.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class StartupAttribute : Attribute;

/// <summary>Starts the first scene of a run, if its root is a <see cref="MonoScene"/>.</summary>
public static class Bootstrap
{
    private const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    public static void Startup()
    {
        var scene = SceneManager.Current.Active.FindComponentInRootObjects<MonoScene>();

        if (scene != null && Array.Find(scene.GetType().GetMethods(Own), method => method.IsDefined(typeof(StartupAttribute))) is { } start)
            start.Invoke(scene, BindingFlags.DoNotWrapExceptions, null, null, null);
    }
}
