using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests events with digging that start and end as scheduled.</summary>
public sealed class DigCalendarTests() : GameTests(new(events: true, frameTime: .1f))
{
    static GoldDiggerEventData First => Find("meadowDig");
    static GoldDiggerEventData Second => Find("anchorDig");

    static int Shovels => Inventory.InstanceReadonly.CountItemStack(First.eventCurrencyCost).amount;

    /// <summary>The coins that players get for each unused shovel.</summary>
    static int CoinsPerShovel => First.CurrencyShopData.conversionSettings.reward.Single().amount;

    /// <summary>All digs use the same kind of shovels. Unused ones must be exchanged for coins before the next dig gives the player new ones.</summary>
    [Fact]
    public void UnusedShovelsAreExchangedBeforeTheNextDigStarts()
    {
        GoToDig(First, Duration.Hours(1));
        App.Until(() => IsKnown(First));
        int firstShovels = Shovels;
        GiveShovels(20);
        int unused = Shovels, money = Inventory.InstanceReadonly.money;

        GoToDig(Second, Duration.Hours(1));
        App.Click(WaitFor<GoldDiggerEndScreen>().CollectButton.Rect);
        App.Until(() => IsKnown(Second));
        Assert.Equal(firstShovels, Shovels);
        // The season has ended in the meantime, too. Its first award needs no points, and consists of coins.
        int seasonCoins = GameData.All<SeasonPassData>().Single().awardsData.awards[0].award.award.amount;
        Assert.Equal(money + unused * CoinsPerShovel + seasonCoins, Inventory.InstanceReadonly.money);
    }

    /// <summary>Without the introduction, a click on the event's icon would do nothing.</summary>
    [Fact]
    public void DigIsIntroducedWhenItStartsWhileThePlayerIsOnTheFarm()
    {
        GoToEveOfFirstDig();
        App.Advance(5);
        Assert.False(TutorialSystem.active);
        Game.GoTo(First.NearestSchedule.startTime + Duration.Seconds(1));
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.GoldDiggerEventIntro));
    }

    /// <summary>The player was on the farm on the eve of the dig, but missed all of it. The end of an unseen event must not disturb them.</summary>
    /// <param name="more">The number of shovels that the player has in addition to the first ones.</param>
    /// <param name="isShown">Whether a screen shows what the shovels are exchanged for.</param>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void FirstShovelsOfAMissedDigAreExchangedSilently(int more, bool isShown)
    {
        GoToEveOfFirstDig();
        GiveShovels(more);
        int money = Inventory.InstanceReadonly.money, coins = Shovels * CoinsPerShovel;
        Game.RestartLater(First.NearestSchedule.EndTime + Duration.Hours(1) - GameTime.time);
        App.Until(() => !IsKnown(First));
        App.Advance(2);
        Assert.Equal(isShown, Top is GoldDiggerEndScreen);
        Assert.Equal(0, Shovels);
        Assert.Equal(money + coins, Inventory.InstanceReadonly.money);
        Assert.Equal(money + coins, FakeInventory.Money);
    }

    /// <summary>Both events are announced at the same moment, while the player is on the farm. Players can go on expeditions from level 16 on.</summary>
    [Theory]
    [InlineData(15, "catDig"), InlineData(16, "riverReturns")]
    public void PlayersDigInsteadOfAnExpeditionThatTheyCannotJoin(int level, string expected)
    {
        var expedition = GameData.All<ExpeditionEventData>().Single();
        var announced = expedition.NearestSchedule.startTime - expedition.AnnounceDuration;
        Game.RestartLater(announced - Duration.Minutes(1) - GameTime.time, wallet => wallet.level = level);
        Assert.Empty(GetEvents());
        Game.GoTo(announced + Duration.Seconds(1));
        App.Until(() => GetEvents().Any());
        App.Advance(3);
        Assert.Equal([expected], GetEvents());

        static IEnumerable<string> GetEvents() =>
            Promotions.InstanceReadonly.progress.Keys.Where(promo => promo is GoldDiggerEventData or ExpeditionEventData).Select(promo => promo.name);
    }

    static GoldDiggerEventData Find(string name) => GameData.All<GoldDiggerEventData>().Single(data => data.name == name);

    /// <summary>Returns whether the player's profile contains a dig. That is the case from its announcement until its result is shown.</summary>
    static bool IsKnown(GoldDiggerEventData dig) => Promotions.InstanceReadonly.progress.ContainsKey(dig);

    /// <summary>Restarts the game some time after the start of a dig. The time is negative for a restart before it.</summary>
    void GoToDig(GoldDiggerEventData dig, Duration afterStart) =>
        Game.RestartLater(dig.NearestSchedule.startTime + afterStart - GameTime.time, wallet => wallet.level = dig.level);

    /// <summary>Restarts the game an hour before the first dig, which has already been announced, but not introduced.</summary>
    void GoToEveOfFirstDig()
    {
        GoToDig(First, -Duration.Hours(1));
        App.Until(() => IsKnown(First));
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventIntro }.WaitForServerApprove());
    }

    void GiveShovels(int amount) => App.Await(new ChangeInventory { stacks = [First.GetEventCurrencyCost(amount)] }.WaitForServerApprove());
}
