using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>
/// Tests the end of a season. If the player buys the golden pass in the last minute, they pay once and get its awards once, whatever the store does.
/// </summary>
public sealed class LastMinuteTests : GameTests
{
    /// <summary>The index of the last stage that the player completes in each test.</summary>
    const int LastStage = 5;

    /// <summary>The diamonds among the golden awards of these stages.</summary>
    const int GoldenDiamonds = 25;

    readonly ScriptedStore _store = new();

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static int Cash => Inventory.InstanceReadonly.cash;

    /// <param name="reports">How often the store reports the same payment.</param>
    /// <param name="delay">The time until the player pays, in seconds.</param>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, 10)]
    [InlineData(2, 0)]
    public void LastOfferOfTheGoldenPassGivesItsAwardsOnce(int reports, float delay)
    {
        var screen = OpenLastChance();
        int cash = Cash;
        App.Click(screen.Button.Rect);
        App.Until(() => _store.Asked != null);
        App.Advance(delay);
        // Everything is locked until the store responds, so the next season can't start before that.
        Assert.True(ScreenController.Instance.Locked);
        var paid = _store.Pay();
        for (int i = 0; i < reports; i++)
            _store.Report(paid);
        App.Until(() => screen.IsBought);
        App.Advance(1);
        // A click outside the screen doesn't close it before the player has collected the purchase.
        screen.OutsideClick();
        App.Advance(1);
        Assert.Same(screen, Top);
        App.Click(screen.Button.Rect);
        WaitForNextSeason();

        Assert.Equal(cash + GoldenDiamonds, Cash);
        Assert.Null(_store.Asked);
        Assert.Empty(_store.Unconfirmed);
        Assert.False(Season.HasGoldenPass);
        Assert.False(IAPManager.Instance.IsWaitForPurchaseResult);
    }

    [Fact]
    public void RefusedPurchaseOfTheGoldenPassCostsNothing()
    {
        var screen = OpenLastChance();
        int cash = Cash;
        App.Click(screen.Button.Rect);
        App.Until(() => _store.Asked != null);
        _store.Refuse();
        App.Advance(1);
        Assert.False(screen.IsBought);
        screen.Close();
        WaitForNextSeason();
        Assert.Equal(cash, Cash);
    }

    /// <summary>The last offer of the golden pass opens when all awards have reached their counters. Until then, the season's button accepts clicks.</summary>
    [Fact]
    public void ClicksOnTheSeasonButtonDontSkipTheLastOffer()
    {
        CompleteStages();
        EndSeason(Duration.Hours(1));
        App.Until(() => Top is MainScreen && !ScreenController.Instance.Locked);
        var button = Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect;
        for (int i = 0; i < 3; i++)
            App.Click(App.Center(button));
        App.Until(() => Top is SeasonPassGoldLastChanceScreen);
        App.Advance(1);
        Top.Close();
        WaitForNextSeason();
    }

    /// <summary>The player clicks the icon of a new event before the last offer of the golden pass opens. The event must wait with its introduction.</summary>
    [Fact]
    public void IntroductionOfAnEventDoesntCloseTheLastOffer()
    {
        CompleteStages();
        GameData.All<BlastEventData>().Single().enabled.settingsEnabled = true;
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventIntro }.WaitForServerApprove());
        EndSeason(Duration.Days(4));
        App.Until(() => Top is MainScreen && !ScreenController.Instance.Locked);
        App.Click(App.Center(MainScreen.Instance!.EventList.Elements<EventIconView>().Single().Rect));
        App.Until(() => Top is SeasonPassGoldLastChanceScreen);
        App.Advance(3);
        Assert.IsType<SeasonPassGoldLastChanceScreen>(Top);
        Top.Close();
        WaitForNextSeason();
        // The introduction can start later.
        Assert.Equal((false, true), (TutorialSystem.locked, Tutorial.InstanceReadonly.CanStart(TutorialId.BlastEventIntro)));
    }

    /// <summary>The player finishes tasks, but doesn't open the season's screen before the end of the season.</summary>
    /// <param name="isAway">Whether the season ends while the game is closed.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FinishedTasksCountAfterTheEndOfTheSeason(bool isAway)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        Game.RestartLater(isAway ? Season.endTime.TimeLeft + Duration.Hours(1) : Duration.Minutes(1), quests: FinishTasks);
        if (!isAway)
            Game.GoTo(Season.endTime + Duration.Seconds(2));
        App.Until(() => SeasonPass.InstanceReadonly.CanReceiveFinalAwards);
        Assert.Equal(LastStage, Season.lastCompletedStage);
    }

    [Fact]
    public void PurchaseConfirmedAfterTheEndOfTheSeasonStillCounts()
    {
        CompleteStages();
        RestartWithStore(Season.endTime - GameTime.time - Duration.Seconds(3));
        App.Click(App.OpenSeason().Ticket.BuyButton.Rect);
        var offer = WaitFor<SeasonPassOfferScreen>();
        int cash = Cash;
        App.Click(offer.BuySimpleOfferButton.Rect);
        App.Until(() => _store.Asked != null);

        Game.GoTo(Season.endTime + Duration.Seconds(2));
        App.Advance(3);
        // The season is over, but the game doesn't complete it before the store has responded.
        Assert.True(SeasonPass.InstanceReadonly is { CanBeCompleted: true, IsActiveNotCompleted: true });
        _store.Report(_store.Pay());
        WaitFor<SuccessBuyScreen>();
        // A click anywhere closes this screen.
        App.Click(new Vector2(640, 100));
        // The offer closes with its season, and the final awards are shown immediately.
        App.Until(() => Top is SeasonPassEndScreen, 20);
        CollectFinalAwards();
        WaitForNextSeason();
        Assert.Equal(cash + GoldenDiamonds, Cash);
        Assert.Empty(_store.Unconfirmed);
    }

    /// <summary>Ends a season in which the player has completed some stages without a golden pass, and waits for the last offer to buy one.</summary>
    SeasonPassGoldLastChanceScreen OpenLastChance()
    {
        CompleteStages();
        EndSeason(Duration.Hours(1));
        return WaitFor<SeasonPassGoldLastChanceScreen>();
    }

    /// <summary>Restarts the game after the end of the season, and collects the final awards.</summary>
    /// <param name="late">The time between the season's end and the restart.</param>
    void EndSeason(Duration late)
    {
        RestartWithStore(Season.endTime - GameTime.time + late);
        CollectFinalAwards();
    }

    /// <summary>Restarts the game after a pause. From then on, the game sells everything through the test's store.</summary>
    void RestartWithStore(Duration pause)
    {
        Game.RestartLater(pause);
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(_store));
    }

    void CollectFinalAwards() => App.Click(WaitFor<SeasonPassEndScreen>().CollectButton.Rect);

    /// <summary>Waits until the player's old season has been closed and the next one has begun.</summary>
    void WaitForNextSeason() => App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);

    /// <summary>Completes the stages up to <see cref="LastStage"/> a minute after the player has joined the season.</summary>
    void CompleteStages()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        Game.RestartLater(Duration.Minutes(1), quests: FinishTasks);
        App.Await(new SeasonPass.FinishReadyQuests().WaitForServerApprove());
        Assert.Equal(LastStage, Season.lastCompletedStage);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Finishes all tasks of the season that are available now. Their points are enough for the stages up to <see cref="LastStage"/>.</summary>
    static void FinishTasks(Quests quests)
    {
        foreach (var quest in quests.progress.Values.Where(quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData))
            quest.ForceReachTargetValue();
    }
}
