using System.Text;
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests towns that belong to an account with another service, and the choice between the town of the account and that of the device.</summary>
public sealed class AccountTests : GameTests
{
    public AccountTests() : base(new(prepare: () => AppVersion.App.IsCheats = true) { Ending = Forget }) { }

    static string Player => Profile.current!.id!;

    [Fact]
    public void PlayerSignsInAndOut()
    {
        SignIn();
        App.Until(() => Top is SettingsScreen);
        Assert.Equal(Player, Owner);

        // After a restart of the game, the player is still signed in.
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        Assert.True(SocialController.GetPlatform(SocialType.Facebook)!.IsLinked);
        App.Click(OpenAccounts().FacebookButton.Button.Rect);
        App.Until(() => Top is SettingsScreen);
        Assert.False(SocialController.GetPlatform(SocialType.Facebook)!.IsLoggedIn);
        Assert.Null(Owner);
    }

    /// <param name="isCurrent">Whether the player chooses the town on this device. Otherwise the game changes to the town of the account.</param>
    /// <param name="isLost">Whether the connection breaks before the server has responded to the choice.</param>
    [Theory]
    [InlineData(true, false), InlineData(false, false), InlineData(true, true), InlineData(false, true)]
    public void PlayerChoosesOneOfTwoTowns(bool isCurrent, bool isLost)
    {
        SignIn();
        string other = Player;
        Play(ProfileConfig.RandomDevice);
        string current = Player;
        SignIn();
        App.Until(() => Top is SocialConflictScreen);
        App.Advance(1);
        // Escape doesn't close the screen, because the player must choose a town.
        App.Press(Key.Escape);
        App.Advance(1);

        var choice = (SocialConflictScreen)Top;
        App.Click(choice.Profiles.ElementAt(isCurrent ? 0 : 1).SelectButton.Rect);
        App.Advance(1);
        var question = (SocialConfirmScreen)Top;
        App.Click(question.OkButton.Rect);
        App.Advance(1);
        Assert.Same(question, Top);
        App.Click(question.Input.Rect);
        App.Type("Confirm");
        App.Click(question.OkButton.Rect);
        if (isLost)
        {
            App.Until(() => Connection.Current!.Requests.Any());
            App.Await(Connection.Reconnect());
        }

        string chosen = isCurrent ? current : other;
        App.Until(() => Owner == chosen && Top is not SocialConflictScreen && Initialization.Initialized);
        App.Advance(1);
        Assert.Equal(chosen, Player);
        Assert.True(SocialController.GetPlatform(SocialType.Facebook)!.IsLinked);
    }

    /// <summary>The id of a device is enough to log in as its player, and developers share logs and saved games.</summary>
    [Fact]
    public void LogsAndFilesDontContainTheDeviceId()
    {
        SignIn();
        App.Until(() => Top is SettingsScreen);
        App.ExpectErrors(() =>
        {
            Assert.ThrowsAny<SharedLogicException>(() => App.Await(Ask(new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = Account })));
            Game.TryAgain();
        });
        Snapshot.Create("before");
        var server = Connection.ServerVersion!;
        App.Await(Connection.Disconnect());
        App.Await(Assert.Single(Snapshot.GetAll()).ApplyToProfile(ProfileConfig.RandomDevice, server));

        string id = ProfileConfig.DefaultDeviceId, log = GameDebug.GetLog(0, 0);
        Assert.Contains(Secrets.Mask(id), log);
        Assert.DoesNotContain(id, log);
        Assert.DoesNotContain(Convert.ToHexStringLower(Encoding.UTF8.GetBytes(id)), log);
        Assert.DoesNotContain(Directory.GetFiles(LocalServerControllerBinding.DataFolder, "*", SearchOption.AllDirectories), file => file.Contains(id));
        Snapshot.RemoveAll();

        static async Task Ask(RequestBase request) => await request;
    }

    static void Forget()
    {
        AppVersion.App.IsCheats = false;
        AppVersion.App.OverrideProfile(null);
    }

    static string Account => DeviceAccount.GetId(ProfileConfig.DefaultDeviceId, SocialType.Facebook);

    /// <summary>The id of the profile that is linked to the device's account. Null if there is none.</summary>
    string? Owner => App.Await(SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>().GetProfileId(Account, AuthPlatform.Facebook));

    void Play(ProfileConfig player)
    {
        AppVersion.App.OverrideProfile(player);
        App.Await(Initialization.RestartGame(resetProfile: true));
        new FinishTutorials().Run();
        App.Advance(1);
    }

    void SignIn()
    {
        App.Click(OpenAccounts().FacebookButton.Button.Rect);
        App.ClickPanel("LogIn");
    }

    SettingsSocialScreen OpenAccounts()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        App.Click(((SettingsScreen)Top).AccountsButton.Rect);
        App.Advance(1);
        return (SettingsSocialScreen)Top;
    }
}
