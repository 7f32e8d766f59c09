using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the awards of the town week. Points lead to the awards of each day, and these to the awards of the whole week.</summary>
public class TownWeekTests
{
    static readonly EventData Week = TestEvents.Week;

    [Fact]
    public void TownWeekStepsGiveAwardsAndGoldenPoints()
    {
        using var player = new TestPlayer();
        var week = (CoreEventPromoProgress)PromoProgress.Create(Week);
        player.Module<Promotions>().progress[Week] = week;
        week.AddPoints(30);
        Assert.Equal([ItemStack.Money(1), TestEvents.Planks], week.articleAwards);
        Assert.Equal([ItemStack.Cash(1)], week.globalAwards);

        // More points than the last award needs don't count. Each award has brought a golden point.
        week.AddPoints(1000);
        Assert.Equal(50, week.GetCurrentArticleProgress()!.points);
        Assert.Equal(3, week.articleAwards.Count);
        Assert.Equal(3, week.globalProgress.points);

        // The player's level when they earn the first points of a day determines how many points the day's awards need, even after a new level.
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

        // The end of the week must not give it again.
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

    static void BakeBread()
    {
        var bread = ContentFiles.Get<ItemData>("bread").itemId;
        var recipe = ContentFiles.Get<FactoryRecipesData>("bakery").elements.First(recipe => recipe.rewards[0].itemId == bread);
        Module.DispatchServerEvent(new CoreEventBehaviour.Factory.Event(recipe, 2, CoreEventBehaviour.Factory.Event.Type.Add));
    }

    /// <summary>Waits for the sixth day, on which upgrades count, and enlarges the barn four times. That brings 12 points, and the award needs 10.</summary>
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
