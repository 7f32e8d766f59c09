using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>
/// Tests the end of a season. If the player buys the golden pass in the last minute, they pay once and get its awards once, whatever the store does.
/// </summary>
public sealed class LastMinuteTests : GameTests
{
    readonly ScriptedStore _store = new();

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static int Cash => Inventory.InstanceReadonly.cash;

    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, 10)]
    [InlineData(2, 0)]
    public void LastOfferOfTheGoldenPassGivesItsAwardsOnce(int answers, float delay)
    {
        var screen = OpenLastChance();
        int cash = Cash;
        App.Click(screen.Button.Rect);
        App.Until(() => _store.Asked != null);
        App.Advance(delay);
        // Everything is locked until the store responds, so the next season can't start before that.
        Assert.True(ScreenController.Instance.Locked);
        var paid = _store.Pay();
        for (int i = 0; i < answers; i++)
            _store.Report(paid);
        App.Until(() => screen.IsBought);
        App.Advance(1);
        // A click outside the screen doesn't close it before the player has collected the purchase.
        screen.OutsideClick();
        App.Advance(1);
        Assert.Same(screen, Top);
        App.Click(screen.Button.Rect);
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);

        Assert.Equal(cash + 25, Cash);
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
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        Assert.Equal(cash, Cash);
    }

    /// <summary>The last offer of the golden pass opens when all awards have reached their counters. Until then, the season's button accepts clicks.</summary>
    [Fact]
    public void ClicksOnTheSeasonButtonDontSkipTheLastOffer()
    {
        CompleteStages();
        CollectLastAwards(Duration.Hours(1));
        App.Until(() => Top is MainScreen && !ScreenController.Instance.Locked);
        var button = Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect;
        for (int i = 0; i < 3; i++)
            App.Click(App.Center(button));
        App.Until(() => Top is SeasonPassGoldLastChanceScreen);
        App.Advance(1);
        Top.Close();
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
    }

    /// <summary>The player clicks the icon of a new event before the last offer of the golden pass opens. The event must wait with its introduction.</summary>
    [Fact]
    public void IntroductionOfAnEventDoesntCloseTheLastOffer()
    {
        CompleteStages();
        GameData.All<BlastEventData>().Single().enabled.settingsEnabled = true;
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventIntro }.WaitForServerApprove());
        CollectLastAwards(Duration.Days(4));
        App.Until(() => Top is MainScreen && !ScreenController.Instance.Locked);
        App.Click(App.Center(MainScreen.Instance!.EventList.Elements<EventIconView>().Single().Rect));
        App.Until(() => Top is SeasonPassGoldLastChanceScreen);
        App.Advance(3);
        Assert.IsType<SeasonPassGoldLastChanceScreen>(Top);
        Top.Close();
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        // The introduction can start later.
        Assert.Equal((false, true), (TutorialSystem.locked, Tutorial.InstanceReadonly.CanStart(TutorialId.BlastEventIntro)));
    }

    /// <summary>The player finishes tasks, but doesn't open the season's screen before the end of the season.</summary>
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
        Assert.Equal(5, Season.lastCompletedStage);
    }

    [Fact]
    public void PurchaseConfirmedAfterTheEndOfTheSeasonStillCounts()
    {
        CompleteStages();
        Game.RestartLater(Season.endTime - GameTime.time - Duration.Seconds(3));
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(_store));
        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect);
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Advance(1);
        App.Click(((SeasonPassScreen)Top).Ticket.BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        App.Advance(1);
        int cash = Cash;
        App.Click(((SeasonPassOfferScreen)Top).BuySimpleOfferButton.Rect);
        App.Until(() => _store.Asked != null);

        Game.GoTo(Season.endTime + Duration.Seconds(2));
        App.Advance(3);
        // The season is over, but the game doesn't complete it before the store has responded.
        Assert.True(SeasonPass.InstanceReadonly is { CanBeCompleted: true, IsActiveNotCompleted: true });
        _store.Report(_store.Pay());
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        // The offer closes with its season, and the final awards are shown immediately.
        App.Until(() => Top is SeasonPassEndScreen, 20);
        App.Advance(1);
        App.Click(((SeasonPassEndScreen)Top).CollectButton.Rect);
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        Assert.Equal(cash + 25, Cash);
        Assert.Empty(_store.Unconfirmed);
    }

    /// <summary>Ends a season in which the player has completed five stages without a golden pass, and waits for the last offer to buy one.</summary>
    SeasonPassGoldLastChanceScreen OpenLastChance()
    {
        CompleteStages();
        CollectLastAwards(Duration.Hours(1));
        App.Until(() => Top is SeasonPassGoldLastChanceScreen);
        App.Advance(1);
        return (SeasonPassGoldLastChanceScreen)Top;
    }

    /// <summary>Restarts the game after the end of the season, and collects the final awards.</summary>
    /// <param name="late">The time between the season's end and the restart.</param>
    void CollectLastAwards(Duration late)
    {
        Game.RestartLater(Season.endTime - GameTime.time + late);
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(_store));
        App.Until(() => Top is SeasonPassEndScreen);
        App.Advance(1);
        App.Click(((SeasonPassEndScreen)Top).CollectButton.Rect);
    }

    void CompleteStages()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        Game.RestartLater(Duration.Minutes(1), quests: FinishTasks);
        App.Await(new SeasonPass.FinishReadyQuests().WaitForServerApprove());
        Assert.Equal(5, Season.lastCompletedStage);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Finishes all tasks of the season. Their points are enough for five stages.</summary>
    static void FinishTasks(Quests quests)
    {
        foreach (var quest in quests.progress.Values.Where(quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData))
            quest.ForceReachTargetValue();
    }
}
