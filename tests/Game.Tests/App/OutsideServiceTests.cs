using Kav.App;
using Kav.Assets;

namespace Game.Tests.App;

public sealed class OutsideServiceTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly Vendor _vendor = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(BuildType.Live, "start", "af_stage_first_cleard_1_4", "activate")]
    [InlineData(BuildType.Beta, "activate")]
    public void Milestones_leave_only_a_live_build(BuildType build, params string[] heard)
    {
        _game.Loop.Provide(new BuildConfig(build, CPreferences.NetworkType));
        _game.Loop.Provide<IAttributionService>(_vendor);
        _game.Loop.Provide<ISocialSdk>(_vendor);

        AttributionManager.Event_Login();
        CApplicationManager.Place();
        AttributionManager.Instance.Initialize();
        AttributionManager.Evene_StageFirstCleard("1-4");
        _game.Pilot.Frames();

        Assert.Equal(heard, _vendor.Heard);
    }

    [Theory]
    [InlineData(PLATFORM_TYPE.AOS)]
    [InlineData(PLATFORM_TYPE.FACEBOOK)]
    public void Without_its_library_a_sign_in_says_that_it_is_not_available(PLATFORM_TYPE platform) => Assert.Equal(
        KAV_COMMON_EXCEPTION_ERROR_CODE.UNSUPPORTED_PLATFORM,
        _game.Pilot.Finish(AuthManager.Instance.LinkGuestAccountWithPlatform(platform)).Code);

    [Theory]
    [InlineData(true, null, false, AuthSignInResult.Succeed)]
    [InlineData(true, "expired", false, AuthSignInResult.Faulted)]
    [InlineData(false, null, true, AuthSignInResult.Canceled)]
    public void A_social_login_counts_only_without_an_error(bool isLoggedIn, string? error, bool cancelled, AuthSignInResult outcome)
    {
        _game.Loop.Provide<ISocialSdk>(_vendor);
        _game.Loop.ClaimThread();

        var adapter = new FacebookAuth();
        var signing = adapter.Sign();

        _game.Pilot.Run(1);
        _vendor.Init(() => { }, _ => { });
        _game.Pilot.RunUntil(() => _vendor.Answer is not null);
        _vendor.IsLoggedIn = isLoggedIn;
        _vendor.Answer!(new() { Error = error, Cancelled = cancelled, Token = "token" });

        Assert.Equal(outcome, _game.Pilot.Finish(signing).result);
        Assert.Equal(outcome == AuthSignInResult.Succeed ? "token" : null, adapter.CurrentUser?.id_token);

        adapter.Dispose();
        Assert.Equal((false, null), (_vendor.IsLoggedIn, adapter.CurrentUser));
    }

    [Fact]
    public void A_refused_google_sign_in_names_its_status_and_no_user()
    {
        _game.Loop.Provide<IGoogleSignIn>(_vendor);

        Assert.Equal("""{"user":null,"result":2,"error":"Timeout. too slow"}""", _game.Pilot.Finish(new GoogleAuth().Sign()).ToJson());
    }

    private sealed class Vendor : IAttributionService, ISocialSdk, IGoogleSignIn
    {
        public List<string> Heard { get; } = [];

        public Action<SocialLoginResult>? Answer { get; private set; }

        public string InstallId => "install";

        public bool IsDebug { get; set; }

        public bool IsInitialized { get; private set; }

        public bool IsLoggedIn { get; set; }

        public GoogleSignInSettings? Configuration { get; set; }

        public Observable<(int StatusCode, string Error)> Responses => Observable.Never<(int, string)>();

        public void Start(string developerKey, string appId, Action<string> onConversionData) => Heard.Add("start");

        public void SendEvent(string eventName) => Heard.Add(eventName);

        public void Init(Action onComplete, Action<bool> onGameShown)
        {
            IsInitialized = true;
            onComplete();
        }

        public void ActivateApp() => Heard.Add("activate");

        public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<SocialLoginResult> onResult) => Answer = onResult;

        public void LogOut() => IsLoggedIn = false;

        public Task<(string IdToken, string UserId, string DisplayName)>? SignIn() =>
            Task.FromException<(string, string, string)>(new GoogleSignInException("Timeout", "too slow"));

        public void SignOut() => LogOut();

        public void EnableDebugLogging(bool flag) => IsDebug = flag;
    }
}
