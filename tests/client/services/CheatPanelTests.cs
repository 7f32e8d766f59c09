/*
 * Clicks the developer console's buttons by their labels and checks the result in the profile, the
 * screens or the connection. Most changes also pass through the server, so tests wait with
 * App.Until or WaitForServerApprove before they compare. Each test has its own started game, with
 * the cheat flag set by Prepare before the start and cleared by Ending. Tests that change further
 * shared state, such as DevStand or saved snapshots, restore it themselves.
 */
using Cheats;
using Cheats.Widgets;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests what developers can change with the console while the game runs. Client and server must have the same profile afterwards.</summary>
public sealed class CheatPanelTests : IDisposable
{
    readonly StartedGame _game = new(prepare: Prepare) { Ending = () => AppVersion.App.IsCheats = false };

    TestApp App => _game.App;
    static UIScreen Top => ScreenController.Instance.Peek()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ConsoleUnlocksDistrictsAndMovesTheClock()
    {
        App.ClickPanel("Console");
        int district = PlayerCity.InstanceReadonly.lastDistrict;
        App.ClickPanel("Unlock next district");
        App.Until(() => PlayerCity.InstanceReadonly.lastDistrict == district + 1);
        App.ClickPanel("1h");
        App.Until(() => Status.InstanceReadonly.timeDiff == Duration.Hours(1));
        // Using the console marks the profile as a cheater's.
        Assert.True(Status.InstanceReadonly.cheater);
    }

    [Fact]
    public void ConsoleGivesItemsFromItsWindow()
    {
        App.ClickPanel("Console");
        App.ClickPanel("Drop Items");
        App.Advance(.2f);
        // The item window locks the game's screens while it is open. Both closing it and
        // restarting the game must release the lock.
        Assert.True(ScreenController.Instance.Locked);
        // Nothing is selected before Drop is clicked, and the window then gives the last item of
        // this list.
        var last = new AllItemsContext().GetItems("All")[^1];
        App.ClickPanel("Drop");
        App.Until(() => Inventory.InstanceReadonly.Count(last.itemId) == 1);
        App.ClickPanel("Close");
        Assert.False(ScreenController.Instance.Locked);

        // The game restarts while this window is open. The window must not read the avatars from the profile after the profile has disappeared.
        App.ClickPanel("Drop Items");
        App.ClickPanel(AllItemsContext.Avatars);
        App.Await(Initialization.RestartGame());
        Assert.False(ScreenController.Instance.Locked);
    }

    /// <summary>The developer chooses the responses of the store.</summary>
    [Fact]
    public void ConsoleSimulatesTheStore()
    {
        int cash = Inventory.InstanceReadonly.cash;
        var package = BankData.Instance.cash[0];
        App.ClickPanel("Console");
        App.ClickPanel("Release");
        App.ClickPanel("Change");
        App.ClickPanel($"{package.name} {package.productId}");
        // The purchase takes two steps: the store accepts without telling the game, and the next
        // button reports the product as paid.
        App.ClickPanel("Yes, but tell nobody");
        App.ClickPanel($"Tell that {package.productId} is paid");
        App.Until(() => Top is SuccessBuyScreen);
        Assert.Equal(cash + package.cashAmount, Inventory.InstanceReadonly.cash);
    }

    [Fact]
    public void CrashTesterLogsErrorsUntilItIsTurnedOff()
    {
        GameDebug.ClearErrors();
        App.ClickPanel("Console");
        App.ExpectErrors(() =>
        {
            // The label shows the present state, so clicking "OFF" turns the tester on and
            // clicking "ON" turns it off.
            App.ClickPanel("CrashlyticsTester OFF");
            App.Frames(70);
            Assert.EndsWith("test exception please ignore", GameDebug.FirstError);
            App.ClickPanel("CrashlyticsTester ON");
        });
        // Counted after the tester is off. The same 70 frames that produced an error before must
        // now add none.
        int errors = GameDebug.ErrorCount;
        App.Frames(70);
        Assert.Equal(errors, GameDebug.ErrorCount);
    }

    [Theory]
    [InlineData("Server Disconnect"), InlineData("Client Disconnect")]
    public void ConnectionReturnsAfterADisconnectFromTheConsole(string button)
    {
        int money = Inventory.InstanceReadonly.money;
        App.ClickPanel("Console");
        App.ClickPanel(button);
        // An established connection isn't enough, because requests from before the break may still
        // be outstanding. The award afterwards shows that the server accepts new ones, and its 5
        // must be added exactly once.
        App.Until(() => Connection.Established && Connection.Current!.RequestsCount == 0);
        App.Await(new Cheat.Award { values = [ItemStack.Money(5)] }.WaitForServerApprove());
        Assert.Equal((money + 5, false), (Inventory.InstanceReadonly.money, ScreenController.Instance.Locked));
    }

    [Fact]
    public void ServerDelaysItsResponsesOnRequest()
    {
        // Awaited before the watch starts, so that the delay is already in force for the award
        // that is measured.
        App.Await(new Cheat.SetResponseDelay { delay = .3f }.WaitForServerApprove());
        var watch = System.Diagnostics.Stopwatch.StartNew();
        App.Await(new Cheat.Award { values = [ItemStack.Money(5)] }.WaitForServerApprove());
        // The lower limit is just under the delay of .3 seconds to allow for timer inaccuracy. The
        // upper one is wide, so that a slow machine doesn't fail the test.
        Assert.InRange(watch.Elapsed.TotalSeconds, .29, 30);
    }

    /// <summary>A snapshot is a copy of a saved profile. If a developer chooses one when the game starts, a new player gets this profile.</summary>
    [Fact]
    public void SnapshotIsPlayedByANewPlayer()
    {
        string player = Profile.current!.id!;
        // The server must have approved the money before the snapshot is taken, since the snapshot
        // copies the saved profile.
        App.Await(new Cheat.Award { values = [ItemStack.Money(777)] }.WaitForServerApprove());
        int money = Inventory.InstanceReadonly.money;
        Snapshot.Create("rich");
        string stand = AppVersion.App.DevStand;
        AppVersion.App.DevStand = "";
        try
        {
            RestartToPicker();
            var first = AdminScreen.Current;
            App.ClickPanel("Console");
            App.ClickPanel("Restart");
            // Compares with the earlier screen, because that one may still be current right after
            // the click.
            App.Until(() => AdminScreen.Current is { } next && next != first);
            // Opens the console before the player is logged in, which must not cause an error.
            App.ClickPanel("Console");
            App.ClickPanel(App.PanelButtons.Single(button => button.Contains("rich")));
            App.ClickPanel("Погнали");
            App.Until(() => Initialization.Initialized);
            Assert.Equal(money, Inventory.InstanceReadonly.money);
            string guest = Profile.current!.id!;
            // The same money under a different id shows that the snapshot was copied to a new
            // player instead of logging in as the old one.
            Assert.NotEqual(player, guest);

            RestartToPicker();
            string row = App.PanelButtons.Single(button => button.Contains(guest));
            // Each row has four lines of the form "label:value". Only the labels are compared,
            // because the values differ between runs.
            Assert.Equal(["InnerId", "ProfileId", "DeviceId", "Cluster"], row.Split('\n').Select(line => line.Split(':')[0]));
            App.ClickPanel("Сервера");
            App.ClickPanel("Все доступные сервера");
            // The command works here because the picker is open. It logs in with the device's own
            // profile, which brings back the first player.
            Assert.Equal("DONE", AltCommands.SetServer("embed", "device profile"));
            App.Until(() => Initialization.Initialized);
            Assert.Equal(player, Profile.current!.id);
        }
        finally
        {
            AppVersion.App.DevStand = stand;
            Snapshot.RemoveAll();
        }
    }

    /// <summary>
    /// The restart isn't awaited, because it stops at the picker until a profile is chosen. The
    /// wait is for the picker instead.
    /// </summary>
    void RestartToPicker()
    {
        Initialization.RestartGame(resetProfile: true, resetSession: true).Forget();
        App.Until(() => AdminScreen.Current != null);
    }

    [Fact]
    public void ConsoleDisappearsWithoutItsFlag()
    {
        App.ClickPanel("Console");
        App.ClickPanel("Toggle is cheats");
        Assert.False(Engine.App.Debug.IsOpen);
        // The flag is read again at the restart, so only now must the console's scene be gone.
        _game.RestartLater(Duration.Zero);
        Assert.Null(Engine.App.Scenes.Find(GameDebug.SCENE_NAME));

        int money = Inventory.InstanceReadonly.money;
        // Without the flag the award is refused, which logs errors. After TryAgain the profile
        // must hold the same money as before.
        App.ExpectErrors(() => new Cheat.Award { values = [ItemStack.Money(5)] }.WaitForServerApprove().Forget());
        _game.TryAgain();
        Assert.Equal(money, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void ConsoleSchedulesRemindersAndOpensTheRatingScreen()
    {
        using var reminders = new Reminders();
        Inventory.InstanceReadonly.level = 5;
        App.ClickPanel("Console");
        App.ClickPanel("Schedule Notifications");
        Assert.NotEqual("", reminders.Scheduled);
        App.ClickPanel("Show RateUs");
        App.Until(() => Top is RateUsScreen);
        App.ClickPanel("Clear show index");
        Assert.Equal(0, RateUsScreen.StorageData.Data.showIndex);
    }

    [Fact]
    public void SnapshotNameMustBeAValidFileName()
    {
        Snapshot.Create("before the fair @ noon");
        var snapshot = Assert.Single(Snapshot.GetAll());
        Assert.Equal("before the fair @ noon", snapshot.name);
        Assert.DoesNotContain(ProfileConfig.DefaultDeviceId, snapshot.filePath);
        // Spaces and "@" are accepted, but a name that contains a path is refused.
        Assert.Throws<ArgumentException>(() => Snapshot.Create("../elsewhere"));
        Snapshot.RemoveAll();
        Assert.Empty(Snapshot.GetAll());
    }

    /// <summary>
    /// Static because the initializer of _game uses it, and a field initializer can't refer to
    /// instance members.
    /// </summary>
    static void Prepare() => AppVersion.App.IsCheats = true;
}
