using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks which actions bring points on each day of the town week, and how many. <see cref="TestEvents.Week"/> contains the settings.</summary>
public class TownWeekPointsTests
{
    static readonly CoreEventFieldDayData.DayData FieldDay = GetSettings<CoreEventFieldDayData>().dayData;
    static readonly CoreEventFactoryDayData FactoryDay = GetSettings<CoreEventFactoryDayData>();
    static readonly CoreEventRecycleDayData SortingDay = GetSettings<CoreEventRecycleDayData>();
    static readonly CoreEventAnimalsDayData.DayData AnimalDay = GetSettings<CoreEventAnimalsDayData>().dayData;
    static readonly CoreEventShipDayData PortDay = GetSettings<CoreEventShipDayData>();
    static readonly CoreEventBuilderDayData BuildingDay = GetSettings<CoreEventBuilderDayData>();
    static readonly CoreEventDeliveryDayData DeliveryDay = GetSettings<CoreEventDeliveryDayData>();

    static readonly RecipeData Wheat = FindRecipe<FarmRecipesData>("field", "wheat");
    static readonly RecipeData Milk = FindRecipe<AnimalsRecipesData>("cowshed", "milk");
    static readonly RecipeData Bread = FindRecipe<FactoryRecipesData>("bakery", "bread");

    /// <summary>Reports each action to the town week in the same way as the game does.</summary>
    static readonly Dictionary<Work, Action> Reports = new()
    {
        [Work.SowThreeFields] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FieldCrop.Event(Wheat, 3)),
        [Work.HarvestThreeFields] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FieldHarvest.Event(Wheat, 3)),
        [Work.BakeTwoBreads] = () =>
            Module.DispatchServerEvent(new CoreEventBehaviour.Factory.Event(Bread, 2, CoreEventBehaviour.Factory.Event.Type.Add)),
        [Work.StartSorting] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastStart, ItemId.None, 1),
        [Work.FeedTwoCows] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FeedAnimals.Event(Milk, 2)),
        [Work.MilkTwoCows] = () => Module.DispatchServerEvent(new CoreEventBehaviour.ReceiveAnimals.Event(Milk, 2)),
        [Work.BuyCow] = () =>
        {
            CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Animals);
            CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Factory); // A slot of a factory doesn't count.
        },
        [Work.CutGrass] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Grass, ItemId.None, 1),
        [Work.LoadThreeContainers] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Fill, ItemId.None, 3),
        [Work.EnlargeBarn] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeStorage, ItemId.None, 1),
        [Work.DeliverOrder] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1),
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

    public enum Work
    {
        SowThreeFields,
        HarvestThreeFields,
        BakeTwoBreads,
        StartSorting,
        FeedTwoCows,
        MilkTwoCows,
        BuyCow,
        CutGrass,
        LoadThreeContainers,
        EnlargeBarn,
        DeliverOrder,
    }

    public static TheoryData<Day, Work, int> PointsOfActions => new()
    {
        { Day.Fields, Work.SowThreeFields, 3 * PointsForSowing },
        { Day.Fields, Work.HarvestThreeFields, 3 * PointsForHarvesting },
        { Day.Fields, Work.CutGrass, 0 },
        { Day.Factories, Work.BakeTwoBreads, 2 * PointsForBaking },
        { Day.Sorting, Work.BakeTwoBreads, GetPointsOnSortingDay(breads: 2) },
        { Day.Sorting, Work.StartSorting, SortingDay.startBlastPoints },
        { Day.Animals, Work.FeedTwoCows, 2 * AnimalDay.feedResources[0].feedPoints },
        { Day.Animals, Work.MilkTwoCows, 2 * AnimalDay.animalResources[0].points },
        { Day.Animals, Work.CutGrass, AnimalDay.grassPoints },
        { Day.Animals, Work.BuyCow, AnimalDay.buyAnimalPoints },
        { Day.Port, Work.LoadThreeContainers, 3 * PortDay.fillContainerPoints },
        { Day.Building, Work.EnlargeBarn, BuildingDay.storageUpgradePoints },
        { Day.Building, Work.DeliverOrder, 0 },
        { Day.Delivery, Work.DeliverOrder, DeliveryDay.deliveryPoints },
    };

    /// <summary>The points that a <see cref="WorkDay"/> brings on each day, except for the day of the port.</summary>
    public static TheoryData<Day, int> PointsOfWorkDays => new()
    {
        { Day.Fields, 2 * PointsForSowing + 2 * PointsForHarvesting },
        // The player bakes one bread. The start counts as much as the finished bread.
        { Day.Factories, 2 * PointsForBaking },
        { Day.Sorting, 2 * GetPointsOnSortingDay(breads: 1) + SortingDay.startBlastPoints + SortingDay.winBlastPoints },
        {
            Day.Animals,
            2 * AnimalDay.feedResources[0].feedPoints + 2 * AnimalDay.animalResources[0].points + AnimalDay.grassPoints + AnimalDay.buyAnimalPoints
        },
        {
            // A finished house also counts like the start of a building.
            Day.Building,
            2 * BuildingDay.startBuildingPoints + BuildingDay.endBuildingPoints
                + BuildingDay.storageUpgradePoints + BuildingDay.buySlotPoints + BuildingDay.extendPoints + BuildingDay.factoryUpgradePoints
        },
        { Day.Delivery, DeliveryDay.deliveryPoints },
    };

    // The following points are calculated because they depend on real recipes, which designers may change.

    /// <summary>The points for harvesting one field: one for every few seconds of the crop's growing time.</summary>
    static int PointsForHarvesting => RoundUp(Wheat.duration.value / FieldDay.koef);

    /// <summary>The points for sowing one field: half as many as for harvesting.</summary>
    static int PointsForSowing => RoundUp(Wheat.duration.value * .5f / FieldDay.koef);

    /// <summary>The points for one bread. They grow with the square of the product's complexity.</summary>
    static int PointsForBaking => RoundUp(BreadComplexity * BreadComplexity * FactoryDay.koef);

    static float BreadComplexity => ContentFiles.Get<ItemData>("bread").complexity;

    [Theory]
    [MemberData(nameof(PointsOfActions))]
    public void EachDayOfTheTownWeekCountsItsOwnActions(Day day, Work work, int points)
    {
        using var player = new TestPlayer();
        var week = (CoreEventPromoProgress)PromoProgress.Create(TestEvents.Week);
        player.Module<Promotions>().progress[TestEvents.Week] = week;
        player.AdvanceTime(Duration.Days((int)day));
        PostponeAwards(week, day);
        Reports[work]();
        Assert.Equal(points, week.GetCurrentArticleProgress()!.points);
    }

    /// <summary>The player does the same work on every day of the week. Each day counts another part of it.</summary>
    [Theory]
    [MemberData(nameof(PointsOfWorkDays))]
    public async Task OrdinaryActionsCountOnTheirDayOfTheTownWeek(Day day, int expected)
    {
        var (points, _, _) = await WorkOn(day);
        Assert.Equal(expected, points);
    }

    [Fact]
    public async Task ShipsCountOnTheirDayOfTheTownWeek()
    {
        var (points, loaded, brought) = await WorkOn(Day.Port);
        Assert.Equal(loaded * PortDay.fillContainerPoints + PortDay.sendShipPoints + brought * PortDay.receiveItemsPoints, points);
    }

    /// <summary>Does a <see cref="WorkDay"/> on this day of the week.</summary>
    /// <returns>The day's points, and the numbers of a ship's slots that were loaded and unloaded.</returns>
    static async Task<(int points, int loaded, int brought)> WorkOn(Day day)
    {
        var player = await WorkDay.CreatePlayer();
        await player.StartPromotion(TestEvents.Week);
        player.Wait(Duration.Days((int)day));
        await player.Play(new PostponeAwardsRequest { day = day });
        var (loaded, brought) = await WorkDay.Do(player);
        var week = (CoreEventPromoProgress)player.Server<Promotions>().progress[TestEvents.Week]!;
        return (week.articleProgresses[(int)day]!.points, loaded, brought);
    }

    /// <summary>Returns the points of the sorting day, on which each minute in the bakery counts. Only the total is rounded.</summary>
    static int GetPointsOnSortingDay(int breads) => RoundUp(SortingDay.koef * breads * Bread.duration.value / GameTime.MINUTE);

    static int RoundUp(double points) => (int)Math.Ceiling(points);

    static T GetSettings<T>() where T : CoreEventDayData => TestEvents.Week.dayData.OfType<T>().Single();

    static RecipeData FindRecipe<T>(string recipes, string item) where T : BuildingRecipesData =>
        ContentFiles.Get<T>(recipes).elements.First(recipe => recipe.rewards[0].itemId == ContentFiles.Get<ItemData>(item).itemId);

    /// <summary>Makes the awards of a day so expensive that the player's points don't reach their limit.</summary>
    static void PostponeAwards(CoreEventPromoProgress week, Day day) =>
        week.articleProgresses[(int)day] = new() { startLevel = TestEvents.EndlessLevel };

    sealed class PostponeAwardsRequest : Module<Promotions>.Request
    {
        public Day day;

        protected override void Process(Promotions promotions) =>
            PostponeAwards((CoreEventPromoProgress)promotions.progress[TestEvents.Week]!, day);
    }
}
