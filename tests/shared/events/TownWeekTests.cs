using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the awards of the town week. Points lead to the awards of each day, and these to the awards of the whole week.</summary>
/// <remarks>
/// Each day of <see cref="TestEvents.Week"/> has three awards: a coin for 10 points, planks for 25 and four coins for 50. Each of them brings a golden point.
/// The week's awards are one diamond for 2 golden points, and two diamonds for 4. From level 10 on, all awards need twice as many points.
/// </remarks>
public class TownWeekTests
{
    static readonly EventData Week = TestEvents.Week;

    [Fact]
    public void TownWeekStepsGiveAwardsAndGoldenPoints()
    {
        using var player = new TestPlayer();
        var week = StartWeek(player);
        week.AddPoints(30);
        Assert.Equal([ItemStack.Money(1), TestEvents.Planks], week.articleAwards);
        Assert.Equal([ItemStack.Cash(1)], week.globalAwards);

        // More points than the last award needs don't count. Each award has brought a golden point.
        week.AddPoints(1000);
        Assert.Equal(50, week.GetCurrentArticleProgress()!.points);
        Assert.Equal(3, week.articleAwards.Count);
        Assert.Equal(3, week.globalProgress.points);
    }

    /// <summary>The player earns the first points of a day at level 1. The day's awards don't get more expensive when the player reaches level 20.</summary>
    [Fact]
    public void LevelAtTheFirstPointsOfADayDeterminesThePriceOfItsAwards()
    {
        using var player = new TestPlayer();
        var week = StartWeek(player);
        week.AddPoints(1000);

        player.AdvanceTime(Duration.Days(1));
        BakeBread();
        player.Module<Inventory>().level = 20;
        week.AddPoints(1000);
        Assert.Equal(1, week.CurrentArticleLevel);
        Assert.Equal(50, week.GetCurrentArticleProgress()!.points);
        Assert.Equal([ItemStack.Cash(1), ItemStack.Cash(2)], week.globalAwards);
    }

    [Fact]
    public async Task TownWeekCanEndOnlyAfterItsLastAwardsWereGiven()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(Week);
        await player.Play(new CoreEventPromoProgress.UpdateDayEvents { data = Week });
        await ReachFirstAwardOfBuildingDay(player);

        // The player collects the award during the week.
        int money = player.Inventory.money;
        await player.Play(new Promotions.SummarizeCoreEventAwards());
        Assert.Equal(money + 1, player.Inventory.money);
        await player.Refused(new Promotions.SummarizeEvent { data = Week }, $"Promo {Week} already summed up");

        // The player returns long after the end of the week, which must not give the award again.
        player.Wait(Duration.Days(40));
        await player.Refused(new Promotions.CompletePromo { data = Week });
        await player.RunOnServer(new Promotions.SummarizeEvent { data = Week });
        await player.Play(new Promotions.CompletePromo { data = Week });
        Assert.Equal(money + 1, player.Inventory.money);
    }

    /// <summary>The player has reached two awards of the first day, which also bring the first award of the whole week.</summary>
    [Fact]
    public async Task AwardsOfTheTownWeekThatWereNotCollectedComeAtItsEnd()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(Week);
        await player.Play(new Cheat.AddCoreEventPoints { data = Week, points = 25 });
        player.Wait(Duration.Days(7));
        await player.Exchange(new Promotions.SummarizeEvent { data = Week }, price: [], [ItemStack.Money(1), TestEvents.Planks, ItemStack.Cash(1)]);
    }

    /// <summary>Starts the week for a player at its first day.</summary>
    static CoreEventPromoProgress StartWeek(TestPlayer player)
    {
        var week = (CoreEventPromoProgress)PromoProgress.Create(Week);
        player.Module<Promotions>().progress[Week] = week;
        return week;
    }

    /// <summary>Reports that the current player bakes bread. That brings points on the second day of the week.</summary>
    static void BakeBread()
    {
        var bread = ContentFiles.Get<ItemData>("bread").itemId;
        var recipe = ContentFiles.Get<FactoryRecipesData>("bakery").elements.First(recipe => recipe.rewards[0].itemId == bread);
        Module.DispatchServerEvent(new CoreEventBehaviour.Factory.Event(recipe, 2, CoreEventBehaviour.Factory.Event.Type.Add));
    }

    /// <summary>Waits for the sixth day, on which upgrades count, and enlarges the barn four times for 3 points each. The first award needs 10.</summary>
    static async Task ReachFirstAwardOfBuildingDay(GamePlayer player)
    {
        player.Wait(Duration.Days(5));
        for (int level = 1; level < 5; level++)
        {
            await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[level].cost));
            await player.Play(new Inventory.UpgradeStorage());
        }
    }
}
