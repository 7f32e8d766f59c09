using Corvane.Modules;
using static Corvane.CoreEventBehaviour;

namespace Corvane.Tests;

/// <summary>Checks which actions bring points on each day of the town week, and how many.</summary>
public class TownWeekPointsTests
{
    // These recipes aren't part of the game, because designers may change those of the game.

    static readonly RecipeData Crop = new() { duration = Duration.Seconds(9) };

    static readonly RecipeData Dairy = new()
    {
        cost = [ItemStack.Item(ContentFiles.Get<ItemData>("feed"), 1)],
        rewards = [ItemStack.Item(ContentFiles.Get<ItemData>("milk"), 1)],
    };

    static readonly RecipeData Cake = new()
    {
        owner = ContentFiles.Get<FactoryRecipesData>("bakery"),
        duration = Duration.Minutes(3),
        rewards = [ItemStack.Item(TestEvents.Cake, 1)],
    };

    /// <summary>The days of the week, in their order.</summary>
    public enum Day
    {
        Fields,
        Factories,
        Sorting,
        Animals,
        Port,
        Building,
        Delivery,
    }

    /// <summary>Actions of the player, how the game reports them to the town week, and their points. On days that aren't listed, they bring none.</summary>
    public static TheoryData<string, Action, Dictionary<Day, int>> Actions => new()
    {
        // Harvesting a field brings a point for every 2.5 seconds of growing time: 9 / 2.5 = 3.6. Sowing brings half of that. Each field is rounded up.
        { "harvest 3 fields", () => Module.DispatchServerEvent(new FieldHarvest.Event(Crop, 3)), new() { [Day.Fields] = 3 * 4 } },
        { "sow 3 fields", () => Module.DispatchServerEvent(new FieldCrop.Event(Crop, 3)), new() { [Day.Fields] = 3 * 2 } },

        // A cake brings 1.1 times the square of its complexity: 1.1 * 2 * 2 = 4.4, rounded up. On the next day, each minute in the bakery brings .4 points:
        // 2 * 3 * .4 = 2.4 for both cakes. There, only the total is rounded up.
        {
            "bake 2 cakes", () => Module.DispatchServerEvent(new Factory.Event(Cake, 2, Factory.Event.Type.Add)),
            new() { [Day.Factories] = 2 * 5, [Day.Sorting] = 3 }
        },

        // All other actions have a fixed number of points.
        { "play in the sorting yard", Report(CoreEventRecycleDayData.EventType.BlastStart), new() { [Day.Sorting] = Points.StartSorting } },
        { "feed 2 cows", () => Module.DispatchServerEvent(new FeedAnimals.Event(Dairy, 2)), new() { [Day.Animals] = 2 * Points.Feed } },
        { "milk 2 cows", () => Module.DispatchServerEvent(new ReceiveAnimals.Event(Dairy, 2)), new() { [Day.Animals] = 2 * Points.Milk } },
        { "cut grass", Report(CoreEventAnimalsDayData.EventType.Grass), new() { [Day.Animals] = Points.CutGrass } },
        // A cow is a new slot of its pen, and the game reports new slots of factories in the same way. Those must not count as animals.
        { "buy a cow", () => BuyAnimal.TryDispatch(ItemSource.Animals), new() { [Day.Animals] = Points.BuyAnimal } },
        { "buy a slot of a factory", () => BuyAnimal.TryDispatch(ItemSource.Factory), [] },
        { "load 3 containers", Report(CoreEventShipDayData.EventType.Fill, count: 3), new() { [Day.Port] = 3 * Points.LoadSlot } },
        { "enlarge the barn", Report(CoreEventBuilderDayData.EventType.UpgradeStorage), new() { [Day.Building] = Points.EnlargeBarn } },
        { "deliver an order", Report(CoreEventDeliveryDayData.EventType.Delivery), new() { [Day.Delivery] = Points.DeliverOrder } },
    };

    [Theory]
    [MemberData(nameof(Actions))]
    public void EachDayOfTheTownWeekCountsItsOwnActions(string action, Action report, Dictionary<Day, int> points)
    {
        // If this fails, the message contains the action and the day.
        foreach (var day in Enum.GetValues<Day>())
            Assert.Equal((action, day, points.GetValueOrDefault(day)), (action, day, GetPoints(day, report)));
    }

    /// <summary>On each day, the player does a whole <see cref="WorkDay"/>. The game must report every action exactly once.</summary>
    [Theory]
    [InlineData(Day.Fields, 2 * Points.SowWheat + 2 * Points.HarvestWheat)]
    [InlineData(Day.Animals, 2 * Points.Feed + 2 * Points.Milk + Points.CutGrass + Points.BuyAnimal)]
    // The end of a house also counts like a start.
    [InlineData(Day.Building, Points.StartHouse + (Points.FinishHouse + Points.StartHouse)
        + Points.EnlargeBarn + Points.BuySlot + Points.OpenLand + Points.UpgradeFactory)]
    [InlineData(Day.Delivery, Points.DeliverOrder)]
    public async Task OrdinaryActionsCountOnTheirDayOfTheTownWeek(Day day, int expected)
    {
        var player = await StartWorkDay(day);
        await WorkDay.Do(player);
        Assert.Equal(expected, CountPoints(player, day));
    }

    /// <summary>The player bakes one bread. It brings points on two days of the week, and each time both when it is started and when it is collected.</summary>
    [Theory]
    [InlineData(Day.Factories, 0)]
    [InlineData(Day.Sorting, Points.StartSorting + Points.WinSorting)]
    public async Task BakingCountsOnTheDaysOfFactoriesAndOfTheSortingYard(Day day, int otherPoints)
    {
        var player = await StartWorkDay(day);
        // Designers may change the recipe, so its points aren't always the same. The tests of single actions check how they are calculated.
        var recipe = player.Ask(() => ItemsMap.Instance.GetRecipe(ContentFiles.Get<ItemData>("bread").itemId)!);
        int bread = player.Ask(() => Factory.CalculatePoints(recipe, 1) + Recycle.CalculatePoints(recipe, 1));
        await WorkDay.Do(player);
        Assert.Equal(2 * bread + otherPoints, CountPoints(player, day));
    }

    [Fact]
    public async Task ShipsCountOnTheirDayOfTheTownWeek()
    {
        var player = await StartWorkDay(Day.Port);
        var (loaded, brought) = await WorkDay.Do(player);
        Assert.Equal(Points.SendShip + Points.LoadSlot * loaded + Points.UnloadSlot * brought, CountPoints(player, Day.Port));
    }

    /// <summary>Creates a callback that reports an action without further data, as the game does it.</summary>
    static Action Report<TAction>(TAction action, int count = 1) where TAction : struct, Enum =>
        () => TrySimpleDispatch(action, ItemId.None, count);

    /// <summary>Returns the points that a new player gets for an action on a day of the week.</summary>
    /// <param name="day">The day.</param>
    /// <param name="report">Reports the action for the current player.</param>
    static int GetPoints(Day day, Action report)
    {
        using var player = new TestPlayer();
        var week = (CoreEventPromoProgress)PromoProgress.Create(TestEvents.Week);
        player.Module<Promotions>().progress[TestEvents.Week] = week;
        player.AdvanceTime(Duration.Days((int)day));
        report();
        return week.GetCurrentArticleProgress()!.points;
    }

    /// <summary>Creates a player for a <see cref="WorkDay"/> on a day of the week.</summary>
    static async Task<GamePlayer> StartWorkDay(Day day)
    {
        var player = await WorkDay.CreatePlayer();
        await player.StartPromotion(TestEvents.Week);
        player.Wait(Duration.Days((int)day));
        return player;
    }

    /// <summary>Returns the points that the player has collected on a day of the week.</summary>
    static int CountPoints(GamePlayer player, Day day)
    {
        var week = (CoreEventPromoProgress)player.Server<Promotions>().progress[TestEvents.Week]!;
        return week.articleProgresses[(int)day]!.points;
    }

    /// <summary>The points for each action that has a fixed number of them. <see cref="TestEvents.Week"/> sets them.</summary>
    static class Points
    {
        public const int SowWheat = 5, HarvestWheat = 10; // Sowing always brings half of the points for harvesting.
        public const int StartSorting = 5, WinSorting = 7;
        public const int Feed = 2, Milk = 4, CutGrass = 6, BuyAnimal = 8;
        public const int SendShip = 1, LoadSlot = 2, UnloadSlot = 3;
        public const int StartHouse = 1, FinishHouse = 2, EnlargeBarn = 3, BuySlot = 4, OpenLand = 5, UpgradeFactory = 6;
        public const int DeliverOrder = 9;
    }
}
