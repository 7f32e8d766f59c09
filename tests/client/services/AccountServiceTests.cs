/*
 * Runs account linking against fake services that answer when and how a test decides, so that
 * failed, late and repeated responses can be reproduced. Start installs the Facebook fake and
 * restarts the game, OpenAccounts clicks through the settings to the accounts screen, and
 * Facebook.Answer then delivers the login result. Tests compare the client's view,
 * Platform.IsLinked, with Owner, which looks up the profile linked to the account. The services
 * are static properties, so each test must leave them null again.
 */
using System.Text.RegularExpressions;
using Corvane.Contracts;
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests accounts with other services. Their responses can fail, come too late or come twice.</summary>
public sealed partial class AccountServiceTests : GameTests
{
    readonly Facebook _facebook = new();

    /// <summary>
    /// Ending clears both static services, because a fake left there would also be found by the
    /// next test.
    /// </summary>
    public AccountServiceTests() : base(new() { Ending = () => (FacebookPlatform.Service, GooglePlayGameServicesPlatform.Service) = (null, null) }) { }

    /// <summary>
    /// Looked up at each use, so after a restart this is whatever the controller holds then. A test
    /// that needs the earlier platform must keep it in a variable.
    /// </summary>
    static SocialPlatform Platform => SocialController.GetPlatform(SocialType.Facebook)!;

    [Fact]
    public void SettingsHideAccountsWithoutAService() => Assert.False(OpenSettings().AccountsButton.Object.Active);

    [Fact]
    public void FailedLoginCanBeTriedAgain()
    {
        Start();
        var accounts = OpenAccounts();
        App.ExpectErrors(() =>
        {
            // Neither answer has a user id, and the first has no error text either. Both must
            // leave the accounts screen on top, where the button can be clicked again.
            foreach (string? error in new[] { null, "The password is wrong" })
            {
                App.Click(accounts.FacebookButton.Button.Rect);
                _facebook.Answer(new(null, error));
                App.Advance(1);
                Assert.Same(accounts, Top);
            }
        });

        App.Click(accounts.FacebookButton.Button.Rect);
        // Some services call the callback twice.
        var done = _facebook.Answer(new(_facebook.Account));
        // Calls the same delegate that Answer has just invoked. The repetition must not disturb
        // the link or the return to the settings.
        done(new(_facebook.Account));
        App.Until(() => Top is SettingsScreen);
        Assert.True(Platform.IsLinked);
    }

    [Fact]
    public void LoginResponseAfterARestartLinksNothing()
    {
        Start();
        App.Click(OpenAccounts().FacebookButton.Button.Rect);
        // Taken before the restart, since Platform would be looked up anew afterwards.
        var late = Platform;
        App.Await(Initialization.RestartGame());
        // The fake outlives the restart and still holds the callback of the login that began
        // before it.
        _facebook.Answer(new(_facebook.Account));
        App.Advance(2);
        Assert.False(late.IsLinked);
        Assert.Null(Owner);
    }

    [Fact]
    public void SignedInDeviceAsksAutomaticallyWhichTownToKeep()
    {
        // Must be set before Start, so that the restarted game finds a signed-in service and links
        // the account without a click.
        _facebook.IsLoggedIn = true;
        Start();
        App.Until(() => Platform.IsLinked);
        string first = Profile.current!.id!;
        // Makes the next restart play as another device. Its new profile meets an account that
        // already belongs to the first profile, which causes the conflict.
        AppVersion.App.OverrideProfile(ProfileConfig.RandomDevice);
        App.Await(Initialization.RestartGame(resetProfile: true));
        AppVersion.App.OverrideProfile(null);
        App.Until(() => Top is SocialConflictScreen);
        // The screen only asks. Until the player chooses, the account stays with the first town.
        Assert.Equal(first, Owner);
    }

    [Fact]
    public void PlayerCantSignOutOfTheDevicesAccount()
    {
        // Set directly, because Start would install the Facebook fake. This service is
        // authenticated from the beginning, so the restart alone must link it.
        GooglePlayGameServicesPlatform.Service = new PlayGames();
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        var button = OpenAccounts().GoogleGameServicesButton.Button;
        Assert.False(button.Interactable);
        App.Click(button.Rect);
        App.Advance(1);
        Assert.IsType<SettingsSocialScreen>(Top);
        Assert.True(SocialController.GetPlatform(SocialType.GooglePlayGameServices)!.IsLinked);
    }

    /// <summary>The service uses reached levels for advertising, so developers' levels must not be reported.</summary>
    [Fact]
    public void OnlyReleaseBuildsReportReachedLevels()
    {
        Start();
        EventManager.Instance.Dispatch(new AchievedLevel(4));
        AppVersion.App.SetFlag(AppVersion.BuildFlags.Release, true);
        EventManager.Instance.Dispatch(new AchievedLevel(5));
        // Cleared before the assertion, so that a failed comparison can't leave the flag set for
        // other tests. Level 4 was dispatched without the flag and must be missing from the
        // events.
        AppVersion.App.SetFlag(AppVersion.BuildFlags.Release, false);
        Assert.Equal(["fb_mobile_level_achieved 5"], _facebook.Events);
    }

    /// <summary>First, the player cancels the deletion in the first message box. Then the player tries again and confirms both message boxes.</summary>
    [Fact]
    public void DeletingAnAccountNeedsTwoConfirmations()
    {
        Start();
        var accounts = OpenAccounts();
        Answer(box => box.Object.AllBelow<RoundButton>().ToArray()[0].Rect);
        Assert.Same(accounts, Top);
        Answer(Delete, Delete);
        App.Until(() => Top is SettingsScreen);
        // Turns each logged pair into one string: step "ViewInfoWindow" with result "none" becomes
        // "ViewInfoWindow none".
        string[] steps = [.. Steps().Matches(GameDebug.GetLog(0, 0)).Select(step => $"{step.Groups[1]} {step.Groups[2]}")];
        Assert.Equal(
            [
                "PressDeleteButton none", "ViewConfirmationWindow none", "ButtonConfirmationWindow cancel",
                "PressDeleteButton none", "ViewConfirmationWindow none", "ButtonConfirmationWindow delete",
                "ViewInfoWindow none", "ButtonInfoWindow delete", "HelpshiftWindow none"
            ],
            steps);

        // The removal isn't awaited, because it needs the clicks that follow. The buttons are
        // passed as functions, since each message box exists only when its turn comes.
        void Answer(params Func<UIScreen, UIRect>[] buttons)
        {
            accounts.RemoveAccount().Forget();
            foreach (var button in buttons)
            {
                App.Advance(1);
                App.Click(button((MessageBoxPopup)Top));
            }
            App.Advance(1);
        }

        static UIRect Delete(UIScreen box) => box.Object.AllBelow<BlockButton>().ToArray().First(button => button.Text == "Delete").Rect;
    }

    [GeneratedRegex("""
        "step": "(\w+)",\s*"result": "(\w+)"
        """)]
    private static partial Regex Steps();

    string? Owner => App.Await(SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>().GetProfileId(_facebook.Account, AuthPlatform.Facebook));

    /// <summary>
    /// The service must be in place before the restart, during which the game sets up its
    /// platforms.
    /// </summary>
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

    /// <summary>A service that responds to a login only when the test calls <see cref="Answer"/>.</summary>
    sealed class Facebook : IFacebookService
    {
        /// <summary>
        /// Kept after Answer has called it, so that a test can call it twice or after a restart. It
        /// is null until the first LogIn, so Answer needs a login in progress.
        /// </summary>
        Action<IFacebookService.LoginResult>? _login;

        public List<string> Events { get; } = [];

        /// <summary>
        /// A random id gives each test an account that no earlier test has linked.
        /// </summary>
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

        public void LogAppEvent(string name, float value, IReadOnlyDictionary<string, object>? parameters) => Events.Add($"{name} {value}");

        public Action<IFacebookService.LoginResult> Answer(IFacebookService.LoginResult result)
        {
            // Set before the callback runs, so that code inside the callback already sees the new
            // state.
            IsLoggedIn = result.UserId != null;
            _login!(result);
            return _login;
        }
    }

    /// <summary>An account service to which the device is already signed in.</summary>
    sealed class PlayGames : IPlayGamesService
    {
        public bool IsAuthenticated => true;

        public string UserId { get; } = DeviceAccount.GetId(Guid.NewGuid().ToString(), SocialType.GooglePlayGameServices);

        public void Activate() { }

        /// <summary>
        /// Throws so that a needless attempt to sign in shows up as an error.
        /// </summary>
        public void Authenticate(bool interactive, Action<IPlayGamesService.SignInStatus> done) =>
            throw new InvalidOperationException("The device is already signed in");
    }
}
