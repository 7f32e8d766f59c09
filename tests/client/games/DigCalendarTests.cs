using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests events with digging that start and end as scheduled.</summary>
public sealed class DigCalendarTests() : GameTests(new(events: true, frameTime: .1f))
{
    static GoldDiggerEventData First => Find("meadowDig");
    static GoldDiggerEventData Second => Find("anchorDig");

    static int Shovels => Inventory.InstanceReadonly.CountItemStack(First.eventCurrencyCost).amount;

    /// <summary>All digs use the same kind of shovels. Unused ones must be exchanged for coins before the next dig gives the player new ones.</summary>
    [Fact]
    public void UnusedShovelsAreExchangedBeforeTheNextDigStarts()
    {
        GoToDig(First, Duration.Hours(1));
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(First));
        int atFirst = Shovels;
        App.Await(new ChangeInventory { stacks = [First.eventCurrencyCost.WithAmount(20)] }.WaitForServerApprove());

        int money = Inventory.InstanceReadonly.money;
        GoToDig(Second, Duration.Hours(1));
        App.Until(() => Top is GoldDiggerEndScreen { Locked: false });
        App.Advance(1);
        App.Click(((GoldDiggerEndScreen)Top).CollectButton.Rect);
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(Second));
        Assert.Equal((atFirst, money + 15 * (atFirst + 20)), (Shovels, Inventory.InstanceReadonly.money));
    }

    /// <summary>Without the introduction, a click on the event's icon would do nothing.</summary>
    [Fact]
    public void DigIsIntroducedWhenItStartsWhileThePlayerIsOnTheFarm()
    {
        GoToDig(First, -Duration.Hours(1));
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventIntro }.WaitForServerApprove());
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
        GoToDig(First, -Duration.Hours(1));
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(First));
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventIntro }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [First.eventCurrencyCost.WithAmount(more)] }.WaitForServerApprove());
        int money = Inventory.InstanceReadonly.money, shovels = Shovels;
        Game.RestartLater(First.NearestSchedule.EndTime + Duration.Hours(1) - GameTime.time);
        App.Until(() => !Promotions.InstanceReadonly.progress.ContainsKey(First));
        App.Advance(2);
        Assert.Equal(isShown, Top is GoldDiggerEndScreen);
        Assert.Equal((0, money + 10 * shovels, money + 10 * shovels), (Shovels, Inventory.InstanceReadonly.money, FakeInventory.Money));
    }

    /// <summary>Both events are announced at the same moment, while the player is on the farm.</summary>
    [Theory]
    [InlineData(15, "catDig"), InlineData(16, "riverReturns")]
    public void PlayersDigInsteadOfAnExpeditionThatTheyCannotJoin(int level, string expected)
    {
        var journey = GameData.All<ExpeditionEventData>().Single();
        var announced = journey.NearestSchedule.startTime - journey.AnnounceDuration;
        Game.RestartLater(announced - Duration.Minutes(1) - GameTime.time, wallet => wallet.level = level);
        Assert.Empty(GetEvents());
        Game.GoTo(announced + Duration.Seconds(1));
        App.Until(() => GetEvents().Any());
        App.Advance(3);
        Assert.Equal([expected], GetEvents());

        static IEnumerable<string> GetEvents() =>
            Promotions.InstanceReadonly.progress.Keys.Where(promo => promo is GoldDiggerEventData or ExpeditionEventData).Select(promo => promo.name);
    }

    void GoToDig(GoldDiggerEventData dig, Duration late) =>
        Game.RestartLater(dig.NearestSchedule.startTime + late - GameTime.time, wallet => wallet.level = 10);

    static GoldDiggerEventData Find(string name) => GameData.All<GoldDiggerEventData>().Single(data => data.name == name);
}
