using System.Text;
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>A town that an account with another service opens, too, and the choice between two of them.</summary>
public sealed class AccountTests : GameTests
{
    public AccountTests() : base(new(prepare: () => AppVersion.App.IsCheats = true) { Ending = Forget }) { }

    static string Player => Profile.current!.id!;

    [Fact]
    public void APlayerSignsInAndOut()
    {
        SignIn();
        App.Until(() => Top is SettingsScreen);
        Assert.Equal(Player, Owner);

        // The device stays signed in.
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        Assert.True(SocialController.GetPlatform(SocialType.Facebook)!.IsLinked);
        App.Click(OpenAccounts().FacebookButton.Button.Rect);
        App.Until(() => Top is SettingsScreen);
        Assert.False(SocialController.GetPlatform(SocialType.Facebook)!.IsLoggedIn);
        Assert.Null(Owner);
    }

    /// <param name="isCurrent">The player stays where they are.</param>
    /// <param name="isLost">The connection is gone before the server has answered.</param>
    [Theory]
    [InlineData(true, false), InlineData(false, false), InlineData(true, true), InlineData(false, true)]
    public void OneOfTwoTownsStays(bool isCurrent, bool isLost)
    {
        SignIn();
        string other = Player;
        Play(ProfileConfig.RandomDevice);
        string current = Player;
        SignIn();
        App.Until(() => Top is SocialConflictScreen);
        App.Advance(1);
        // Neither Escape nor a click beside the towns is a choice.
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

    /// <summary>Whoever knows the device's id can log in as its player, and developers pass logs and files on.</summary>
    [Fact]
    public void NeitherLogsNorFilesNameTheDevice()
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

    /// <summary>The town that the device's account opens.</summary>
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
