using Kav.Assets;

namespace Kav.App;

/// <summary>Reports a few milestones to the publisher's attribution service. Only a Live build does.</summary>
public sealed class AttributionManager : Singleton<AttributionManager>
{
    private bool _isInitialized;

    /// <summary>The service once it has been started; none in other builds, and where the game carries none.</summary>
    private IAttributionService? _service;

    /// <summary>What the service calls this installation. Empty without the service.</summary>
    public static string InstallId => (Exists ? Instance._service?.InstallId : null) ?? "";

    public static void Event_Login() => Report("af_login");

    public static void Event_CompleteRegistration() => Report("af_complete_registration");

    public static void Event_TutorialCompletion() => Report("af_tutorial_completion");

    public static void Evene_StageFirstCleard(string stage_name) => Report($"af_stage_first_cleard_{stage_name.Replace('-', '_')}");

    public void Initialize()
    {
        if (_isInitialized)
        {
            CLogger.LogError("Fail initialized {0}", Const.BuildType);
            return;
        }

        _isInitialized = true;
        CLogger.Log($"Attribution: {Const.BuildType}, active: {Const.BuildType == BuildType.Live}");

        if (Const.BuildType == BuildType.Live && OutsideServices.Find<IAttributionService>() is { } service)
            Log.Guard(() => Start(service));
    }

    public void SendEvent(string eventName)
    {
        if (_service is null)
            return;

        CLogger.Log(eventName);
        _service.SendEvent(eventName);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Initialize();
    }

    private static void Report(string eventName)
    {
        if (Exists)
            Instance.SendEvent(eventName);
    }

    private void Start(IAttributionService service)
    {
        service.Responses.Subscribe(response => CLogger.Log($"Attribution: {response.StatusCode} {response.Error}")).AddTo(this);
        service.IsDebug = true;
        service.Start(PropertyFile.Application["quillmarsh.attribution.developer-key"], appId: "", conversion => CLogger.Log(conversion));
        _service = service;
    }
}
