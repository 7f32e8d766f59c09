namespace Corvane.Gallery;

/// <summary>Two sample services for accounts. Players can log in to the first one, and the device is always logged in to the second one.</summary>
sealed class SampleAccounts : IFacebookService, IPlayGamesService
{
    public bool IsInitialized => true;

    public bool IsLoggedIn { get; private set; }

    public bool IsAuthenticated => true;

    public string UserId => DeviceAccount.GetId(DeviceUtils.UDID, SocialType.GooglePlayGameServices);

    /// <summary>Registers both sample services with the game. Call this before the login, which tells the services which accounts the server knows.</summary>
    public static void Use()
    {
        var services = new SampleAccounts();
        (FacebookPlatform.Service, GooglePlayGameServicesPlatform.Service) = (services, services);
        SocialController.Init();
    }

    public void Init(Action done) => done();

    public void RefreshAccessToken(Action<IFacebookService.LoginResult> done) => LogIn([], done);

    public void LogIn(string[] permissions, Action<IFacebookService.LoginResult> done)
    {
        IsLoggedIn = true;
        done(new(DeviceAccount.GetId(DeviceUtils.UDID, SocialType.Facebook)));
    }

    public void LogOut() => IsLoggedIn = false;

    public void ActivateApp() { }

    public void LogAppEvent(string name, float value, IReadOnlyDictionary<string, object>? parameters) { }

    public void Activate() { }

    public void Authenticate(bool interactive, Action<IPlayGamesService.SignInStatus> done) => done(IPlayGamesService.SignInStatus.Success);
}
