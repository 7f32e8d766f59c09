/*
 * Checks when the rating screen becomes due, where its buttons lead, and how earlier answers
 * change that. Tests raise the level through ReachLevel, which locks automatic screens meanwhile,
 * and then let the screen open by itself or open it directly with Answer. Opened web pages are
 * observed through the log, whose messages Keep collects from construction until Dispose. The page
 * addresses are set before a test and emptied at its end.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests when the game asks its players to rate it.</summary>
public sealed class RatingTests : GameTests
{
    readonly List<string> _opened = [];

    public RatingTests()
        : base(new(prepare: () => (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("https://store.test/corvane", "https://help.test/?p=desktop"))
        {
            Ending = () => (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("", ""),
        }) => Log.Written += Keep;

    static RateUsScreen Book => Assert.IsType<RateUsScreen>(Top);

    static bool IsDue => GameSceneRateUsObserver.Get()!.NeedToShow;

    static RateUsScreen.StorageData Asked => RateUsScreen.StorageData.Data;

    public override void Dispose()
    {
        Log.Written -= Keep;
        base.Dispose();
    }

    [Fact]
    public void RatingScreenOpensAfterANewLevelAndLeadsToTheStore()
    {
        ReachLevel(4);
        Assert.False(IsDue);
        ReachLevel(5);
        // ReachLevel has released its lock by now, so the screen that became due at level 5 can
        // open.
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => Top is RateUsScreen);
        // Prevents a scenario from starting.
        using var quiet = AutoScreenSystem.Lock();
        App.Advance(1);
        Assert.False(IsDue);
        App.Click(Book.goToStoreButton.Rect);
        App.Advance(.5f);
        Assert.True(Asked.isRateUs);
        Assert.Contains("https://store.test/corvane", Assert.Single(_opened));
    }

    [Fact]
    public void PostponedRatingScreenReturnsTwice()
    {
        // The lock covers both level changes, so the screen opens only through Answer. It ends
        // before the loop, which needs the screen to open by itself after a restart.
        using (AutoScreenSystem.Lock())
        {
            ReachLevel(5);
            Answer(book => book.laterButton);
            ReachLevel(6);
            Assert.False(IsDue);
        }
        for (int i = 0; i < 2; i++)
        {
            Assert.False(Asked.isRateUs);
            Game.RestartLater(Duration.Hours(12));
            App.Until(() => Top is RateUsScreen);
            App.Advance(1);
            App.Click(Book.closeButton.Rect);
            App.Advance(1);
        }
        // Three showings have been counted: the one postponed with laterButton and the two closed
        // in the loop. Only the last one sets isRateUs, since the loop still finds it false before
        // each return.
        Assert.Equal((true, 3), (Asked.isRateUs, Asked.showIndex));
        Game.RestartLater(Duration.Hours(12));
        Assert.Equal((false, 3), (IsDue, Asked.showIndex));
        using (AutoScreenSystem.Lock())
        {
            // Another 12 hours changed nothing, but a new level makes the screen due again and
            // sets the count back from 3 to 0.
            ReachLevel(7);
            Assert.Equal((true, 0), (IsDue, Asked.showIndex));
        }
    }

    [Fact]
    public void NegativeRatingLeadsToTheSupportPage()
    {
        using var quiet = AutoScreenSystem.Lock();
        Answer(book => book.badButton);
        App.Click(Book.helpshiftButton.Rect);
        App.Advance(1);
        Assert.True(Asked.isRateUs);
        // The configured page already has a query, so the further parameter has to follow with &
        // instead of a second question mark.
        Assert.Contains("https://help.test/?p=desktop&l=en", Assert.Single(_opened));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void RatingAndHelpAreOfferedOnlyIfTheirPagesExist(bool exist)
    {
        if (!exist)
            (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("", "");
        ReachLevel(5);
        Assert.Equal(exist, IsDue);
        App.Await(ScreenController.Instance.Show<SettingsScreen>());
        Assert.Equal(exist, ((SettingsScreen)Top).HelpButton.Object.Active);
    }

    /// <summary>Raises the player's level, without letting any screen open automatically.</summary>
    void ReachLevel(int level)
    {
        using var quiet = AutoScreenSystem.Lock();
        App.Await(new SetLevel { level = level }.WaitForServerApprove());
    }

    void Answer(Func<RateUsScreen, BlockButton> button)
    {
        ScreenController.Screen<RateUsScreen>().Show().Forget();
        App.Advance(1);
        App.Click(button(Book).Rect);
        App.Advance(1);
    }

    /// <summary>Keeps the log messages about opened web pages. Without a display, the game only logs the addresses.</summary>
    void Keep(LogEntry entry)
    {
        // Depends on the wording of the log message. If that changes, _opened stays empty and
        // Assert.Single fails.
        if (entry.Message.Contains("isn't opened"))
            _opened.Add(entry.Message);
    }

    sealed class SetLevel : Module<Inventory>.Request
    {
        public int level;

        protected override void Process(Inventory wallet) => wallet.level = level;
    }
}
