using Corvane.Contracts;

namespace Corvane.Client.Tests;

/// <summary>What other services answer, and when, is not ours to say.</summary>
public sealed class AccountServiceTests : GameTests
{
    readonly Facebook _facebook = new();

    public AccountServiceTests() : base(new() { Ending = () => FacebookPlatform.Service = null }) { }

    static SocialPlatform Platform => SocialController.GetPlatform(SocialType.Facebook)!;

    [Fact]
    public void WithoutAServiceNothingSpeaksOfAccounts() => Assert.False(OpenSettings().AccountsButton.Object.Active);

    [Fact]
    public void ALoginThatFailsCanBeTriedAgain()
    {
        Start();
        var accounts = OpenAccounts();
        App.ExpectErrors(() =>
        {
            foreach (string? error in new[] { null, "The password is wrong" })
            {
                App.Click(accounts.FacebookButton.Button.Rect);
                _facebook.Answer(new(null, error));
                App.Advance(1);
                Assert.Same(accounts, Top);
            }
        });

        App.Click(accounts.FacebookButton.Button.Rect);
        // Some services tell it twice.
        var done = _facebook.Answer(new(_facebook.Account));
        done(new(_facebook.Account));
        App.Until(() => Top is SettingsScreen);
        Assert.True(Platform.IsLinked);
    }

    [Fact]
    public void AnAnswerThatComesAfterARestartLinksNothing()
    {
        Start();
        App.Click(OpenAccounts().FacebookButton.Button.Rect);
        var late = Platform;
        App.Await(Initialization.RestartGame());
        _facebook.Answer(new(_facebook.Account));
        App.Advance(2);
        Assert.False(late.IsLinked);
        Assert.Null(Owner);
    }

    [Fact]
    public void ADeviceThatIsSignedInAsksByItselfWhichTownStays()
    {
        _facebook.IsLoggedIn = true;
        Start();
        App.Until(() => Platform.IsLinked);
        string first = Profile.current!.id!;
        AppVersion.App.OverrideProfile(ProfileConfig.RandomDevice);
        App.Await(Initialization.RestartGame(resetProfile: true));
        AppVersion.App.OverrideProfile(null);
        App.Until(() => Top is SocialConflictScreen);
        Assert.Equal(first, Owner);
    }

    string? Owner => App.Await(SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>().GetProfileId(_facebook.Account, AuthPlatform.Facebook));

    void Start()
    {
        FacebookPlatform.Service = _facebook;
        App.Await(Initialization.RestartGame());
        App.Advance(1);
    }

    SettingsScreen OpenSettings()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        return (SettingsScreen)Top;
    }

    SettingsSocialScreen OpenAccounts()
    {
        App.Click(OpenSettings().AccountsButton.Rect);
        App.Advance(1);
        return (SettingsSocialScreen)Top;
    }

    /// <summary>Answers when the test says so.</summary>
    sealed class Facebook : IFacebookService
    {
        Action<IFacebookService.LoginResult>? _login;

        public string Account { get; } = DeviceAccount.GetId(Guid.NewGuid().ToString(), SocialType.Facebook);

        public bool IsInitialized { get; private set; }

        public bool IsLoggedIn { get; set; }

        public void Init(Action done)
        {
            IsInitialized = true;
            done();
        }

        public void RefreshAccessToken(Action<IFacebookService.LoginResult> done) => done(new(Account));

        public void LogIn(string[] permissions, Action<IFacebookService.LoginResult> done) => _login = done;

        public void LogOut() => IsLoggedIn = false;

        public void ActivateApp() { }

        public void LogAppEvent(string name, float value, IReadOnlyDictionary<string, object>? parameters) { }

        public Action<IFacebookService.LoginResult> Answer(IFacebookService.LoginResult result)
        {
            IsLoggedIn = result.UserId != null;
            _login!(result);
            return _login;
        }
    }
}
