using Corvane.Modules;
using static Corvane.CoreEventBehaviour;

namespace Corvane.Tests;

/// <summary>Checks which actions bring points on each day of the town week, and how many. <see cref="TestEvents.Week"/> sets the points.</summary>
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
        // Harvesting a field brings a point for every 2.5 seconds of growing time, here 3.6. Sowing brings half of that. Both are rounded up for each field.
        { "harvest 3 fields", () => Module.DispatchServerEvent(new FieldHarvest.Event(Crop, 3)), new() { [Day.Fields] = 3 * 4 } },
        { "sow 3 fields", () => Module.DispatchServerEvent(new FieldCrop.Event(Crop, 3)), new() { [Day.Fields] = 3 * 2 } },

        // A cake brings 1.1 times the square of its complexity, here 4.4, rounded up. On the next day, each minute in the bakery brings .4 points,
        // here 2.4 for both cakes, and only the total is rounded up.
        {
            "bake 2 cakes", () => Module.DispatchServerEvent(new Factory.Event(Cake, 2, Factory.Event.Type.Add)),
            new() { [Day.Factories] = 2 * 5, [Day.Sorting] = 3 }
        },

        // All other actions have a fixed number of points.
        { "play in the sorting yard", () => TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastStart, ItemId.None, 1), new() { [Day.Sorting] = 5 } },
        { "feed 2 cows", () => Module.DispatchServerEvent(new FeedAnimals.Event(Dairy, 2)), new() { [Day.Animals] = 2 * 2 } },
        { "milk 2 cows", () => Module.DispatchServerEvent(new ReceiveAnimals.Event(Dairy, 2)), new() { [Day.Animals] = 2 * 4 } },
        { "cut grass", () => TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Grass, ItemId.None, 1), new() { [Day.Animals] = 6 } },
        // A cow is a new slot of its pen, and the game reports new slots of factories in the same way. Those must not count as animals.
        { "buy a cow", () => BuyAnimal.TryDispatch(ItemSource.Animals), new() { [Day.Animals] = 8 } },
        { "buy a slot of a factory", () => BuyAnimal.TryDispatch(ItemSource.Factory), [] },
        { "load 3 containers", () => TrySimpleDispatch(CoreEventShipDayData.EventType.Fill, ItemId.None, 3), new() { [Day.Port] = 3 * 2 } },
        { "enlarge the barn", () => TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeStorage, ItemId.None, 1), new() { [Day.Building] = 3 } },
        { "deliver an order", () => TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1), new() { [Day.Delivery] = 9 } },
    };

    [Theory]
    [MemberData(nameof(Actions))]
    public void EachDayOfTheTownWeekCountsItsOwnActions(string action, Action report, Dictionary<Day, int> points)
    {
        foreach (var day in Enum.GetValues<Day>())
            Assert.Equal((action, day, points.GetValueOrDefault(day)), (action, day, GetPoints(day, report)));
    }

    /// <summary>On each day, the player does a whole <see cref="WorkDay"/>. The game must report every action exactly once.</summary>
    [Theory]
    // Sows and harvests two fields of wheat.
    [InlineData(Day.Fields, 2 * 5 + 2 * 10)]
    // Starts and collects a bread, whose points the test adds.
    [InlineData(Day.Factories, 0)]
    // The same, and starts and wins a game in the sorting yard.
    [InlineData(Day.Sorting, 5 + 7)]
    // Feeds two cows, milks them, cuts grass and buys an animal.
    [InlineData(Day.Animals, 2 * 2 + 2 * 4 + 6 + 8)]
    // Starts and finishes a house, enlarges the barn, buys a place for an animal, opens land and upgrades a factory.
    // The end of a house also counts like a start.
    [InlineData(Day.Building, 1 + (2 + 1) + 3 + 4 + 5 + 6)]
    // Delivers an order.
    [InlineData(Day.Delivery, 9)]
    public async Task OrdinaryActionsCountOnTheirDayOfTheTownWeek(Day day, int expected)
    {
        var (points, bread, _, _) = await WorkOn(day);
        Assert.Equal(expected + 2 * bread, points);
    }

    /// <summary>A ship brings one point for its journey, 2 for each slot that is loaded, and 3 for each that is unloaded.</summary>
    [Fact]
    public async Task ShipsCountOnTheirDayOfTheTownWeek()
    {
        var (points, _, loaded, brought) = await WorkOn(Day.Port);
        Assert.Equal(1 + 2 * loaded + 3 * brought, points);
    }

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

    /// <summary>Does a <see cref="WorkDay"/> on a day of the week.</summary>
    /// <returns>The day's points, those for starting or collecting one bread, and the numbers of a ship's slots that were loaded and unloaded.</returns>
    static async Task<(int points, int bread, int loaded, int brought)> WorkOn(Day day)
    {
        var player = await WorkDay.CreatePlayer();
        await player.StartPromotion(TestEvents.Week);
        player.Wait(Duration.Days((int)day));
        // These points depend on the recipe, which designers may change. On most days, there are none.
        var recipe = player.Ask(() => ItemsMap.Instance.GetRecipe(ContentFiles.Get<ItemData>("bread").itemId)!);
        int bread = player.Ask(() => Factory.CalculatePoints(recipe, 1) + Recycle.CalculatePoints(recipe, 1));
        var (loaded, brought) = await WorkDay.Do(player);
        var week = (CoreEventPromoProgress)player.Server<Promotions>().progress[TestEvents.Week]!;
        return (week.articleProgresses[(int)day]!.points, bread, loaded, brought);
    }
}
