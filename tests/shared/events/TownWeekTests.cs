using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the town week, in which different actions give points each day. The points lead to awards.</summary>
public class TownWeekTests
{
    static readonly EventData Week = TestEvents.Week;

    public static TheoryData<int, string, int> Deeds => new()
    {
        { 0, "sow 3 wheat", 3 * Seconds(0.5f) },
        { 0, "harvest 3 wheat", 3 * Seconds(1) },
        { 0, "cut grass", 0 },
        { 1, "bake 2 bread", 2 * (int)Math.Ceiling(Bread.complexity * Bread.complexity * 2.2f) },
        { 2, "bake 2 bread", (int)Math.Ceiling(2f * 2 * BreadRecipe.duration.value / 60) },
        { 2, "play", 5 },
        { 3, "feed 2 cows", 2 * 2 },
        { 3, "milk 2 cows", 2 * 4 },
        { 3, "cut grass", 6 },
        { 3, "buy a cow", 8 },
        { 4, "load 3 containers", 3 * 2 },
        { 5, "enlarge the barn", 3 },
        { 5, "deliver", 0 },
        { 6, "deliver", 9 },
    };

    static ItemData Bread => ContentFiles.Get<ItemData>("bread");
    static RecipeData BreadRecipe => Recipe<FactoryRecipesData>("bakery", "bread");

    [Theory]
    [MemberData(nameof(Deeds))]
    public void EachDayOfTheTownWeekCountsItsOwnActions(int day, string deed, int points)
    {
        using var player = new TestPlayer();
        var week = Begin(player);
        player.AdvanceTime(Duration.Days(day));
        week.articleProgresses[day] = new() { startLevel = TestEvents.EndlessLevel };
        Do(deed);
        Assert.Equal(points, week.GetCurrentArticleProgress()!.points);
    }

    [Fact]
    public void TownWeekStepsGiveAwardsAndGoldenPoints()
    {
        using var player = new TestPlayer();
        var week = Begin(player);
        week.AddPoints(30);
        Assert.Equal([ItemStack.Money(1), TestEvents.Planks], week.articleAwards);
        Assert.Equal([ItemStack.Cash(1)], week.globalAwards);

        week.AddPoints(1000);
        Assert.Equal((50, 3, 3), (week.GetCurrentArticleProgress()!.points, week.articleAwards.Count, week.globalProgress.points));

        // The player's level when they earn the first points of a day determines how many points the day's awards need, even after a new level.
        player.AdvanceTime(Duration.Days(1));
        Do("bake 2 bread");
        player.Module<Inventory>().level = 20;
        week.AddPoints(1000);
        Assert.Equal((1, 50), (week.CurrentArticleLevel, week.GetCurrentArticleProgress()!.points));
        Assert.Equal([ItemStack.Cash(1), ItemStack.Cash(2)], week.globalAwards);
    }

    [Fact]
    public async Task TownWeekCanEndOnlyAfterItsLastAwardsWereGiven()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(Week);
        await player.Play(new CoreEventPromoProgress.UpdateDayEvents { data = Week });
        await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[1].cost));
        player.Wait(Duration.Days(5));
        for (int level = 1; level < 5; level++)
        {
            await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[level].cost));
            await player.Play(new Inventory.UpgradeStorage());
        }
        int money = player.Inventory.money;
        await player.Play(new Promotions.SummarizeCoreEventAwards());
        Assert.Equal(money + 1, player.Inventory.money);
        Assert.Equal($"Promo {Week} already summed up", (await player.Refused(new Promotions.SummarizeEvent { data = Week })).Message);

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

    /// <summary>The player does the same work on every day of the week. Each day counts another part of it.</summary>
    /// <param name="day">The day, starting with 0.</param>
    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6)]
    public async Task OrdinaryActionsCountOnTheirDayOfTheTownWeek(int day)
    {
        var player = await WorkDay.CreatePlayer();
        await player.StartPromotion(Week);
        player.Wait(Duration.Days(day));
        await player.Play(new PostponeAwards { day = day });
        var (loaded, brought) = await WorkDay.Do(player);
        int[] expected =
        [
            2 * Seconds(0.5f) + 2 * Seconds(1),
            2 * (int)Math.Ceiling(Bread.complexity * Bread.complexity * 2.2f),
            2 * (int)Math.Ceiling(2f * BreadRecipe.duration.value / 60) + 5 + 7,
            2 * 2 + 2 * 4 + 6 + 8, // Feeding, milking, grass and a new place in a pen
            loaded * 2 + 1 + brought * 3,
            1 + 2 + 1 + 3 + 4 + 5 + 6, // A finished house also counts like the start of a building.
            9,
        ];
        var week = (CoreEventPromoProgress)player.Server<Promotions>().progress[Week]!;
        Assert.Equal(expected[day], week.articleProgresses[day]!.points);
    }

    static CoreEventPromoProgress Begin(TestPlayer player)
    {
        var week = (CoreEventPromoProgress)PromoProgress.Create(Week);
        player.Module<Promotions>().progress[Week] = week;
        return week;
    }

    static int Seconds(float share) => (int)Math.Ceiling(Recipe<FarmRecipesData>("field", "wheat").duration.value * share / 2.5f);

    static RecipeData Recipe<T>(string recipes, string item) where T : BuildingRecipesData =>
        ContentFiles.Get<T>(recipes).elements.First(recipe => recipe.rewards[0].itemId == ContentFiles.Get<ItemData>(item).itemId);

    /// <summary>Makes the awards of a day so expensive that the player's points don't reach their limit.</summary>
    sealed class PostponeAwards : Module<Promotions>.Request
    {
        public int day;

        protected override void Process(Promotions promotions) =>
            ((CoreEventPromoProgress)promotions.progress[Week]!).articleProgresses[day] = new() { startLevel = TestEvents.EndlessLevel };
    }

    static void Do(string deed)
    {
        switch (deed)
        {
            case "sow 3 wheat":
                Module.DispatchServerEvent(new CoreEventBehaviour.FieldCrop.Event(Recipe<FarmRecipesData>("field", "wheat"), 3));
                break;
            case "harvest 3 wheat":
                Module.DispatchServerEvent(new CoreEventBehaviour.FieldHarvest.Event(Recipe<FarmRecipesData>("field", "wheat"), 3));
                break;
            case "bake 2 bread":
                Module.DispatchServerEvent(new CoreEventBehaviour.Factory.Event(BreadRecipe, 2, CoreEventBehaviour.Factory.Event.Type.Add));
                break;
            case "play":
                CoreEventBehaviour.TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastStart, ItemId.None, 1);
                break;
            case "feed 2 cows":
                Module.DispatchServerEvent(new CoreEventBehaviour.FeedAnimals.Event(Recipe<AnimalsRecipesData>("cowshed", "milk"), 2));
                break;
            case "milk 2 cows":
                Module.DispatchServerEvent(new CoreEventBehaviour.ReceiveAnimals.Event(Recipe<AnimalsRecipesData>("cowshed", "milk"), 2));
                break;
            case "buy a cow":
                CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Animals);
                CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Factory);
                break;
            case "cut grass":
                CoreEventBehaviour.TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Grass, ItemId.None, 1);
                break;
            case "load 3 containers":
                CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Fill, ItemId.None, 3);
                break;
            case "enlarge the barn":
                CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeStorage, ItemId.None, 1);
                break;
            case "deliver":
                CoreEventBehaviour.TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1);
                break;
        }
    }
}
