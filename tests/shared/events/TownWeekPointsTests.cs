using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks which actions bring points on each day of the town week, and how many. <see cref="TestEvents.Week"/> contains the settings.</summary>
public class TownWeekPointsTests
{
    static readonly CoreEventRecycleDayData SortingDay = GetSettings<CoreEventRecycleDayData>();
    static readonly CoreEventAnimalsDayData.DayData AnimalDay = GetSettings<CoreEventAnimalsDayData>().dayData;
    static readonly CoreEventShipDayData PortDay = GetSettings<CoreEventShipDayData>();
    static readonly CoreEventBuilderDayData BuildingDay = GetSettings<CoreEventBuilderDayData>();
    static readonly CoreEventDeliveryDayData DeliveryDay = GetSettings<CoreEventDeliveryDayData>();

    static readonly RecipeData Wheat = FindRecipe<FarmRecipesData>("field", "wheat");
    static readonly RecipeData Milk = FindRecipe<AnimalsRecipesData>("cowshed", "milk");
    static readonly RecipeData Bread = FindRecipe<FactoryRecipesData>("bakery", "bread");

    /// <summary>The names of actions, and how the game reports these actions to the town week.</summary>
    static readonly Dictionary<string, Action> Actions = new()
    {
        ["sow 3 wheat"] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FieldCrop.Event(Wheat, 3)),
        ["harvest 3 wheat"] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FieldHarvest.Event(Wheat, 3)),
        ["bake 2 bread"] = () =>
            Module.DispatchServerEvent(new CoreEventBehaviour.Factory.Event(Bread, 2, CoreEventBehaviour.Factory.Event.Type.Add)),
        ["play"] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastStart, ItemId.None, 1),
        ["feed 2 cows"] = () => Module.DispatchServerEvent(new CoreEventBehaviour.FeedAnimals.Event(Milk, 2)),
        ["milk 2 cows"] = () => Module.DispatchServerEvent(new CoreEventBehaviour.ReceiveAnimals.Event(Milk, 2)),
        ["buy a cow"] = () =>
        {
            CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Animals);
            CoreEventBehaviour.BuyAnimal.TryDispatch(ItemSource.Factory); // A slot of a factory doesn't count.
        },
        ["cut grass"] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Grass, ItemId.None, 1),
        ["load 3 containers"] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Fill, ItemId.None, 3),
        ["enlarge the barn"] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeStorage, ItemId.None, 1),
        ["deliver"] = () => CoreEventBehaviour.TrySimpleDispatch(CoreEventDeliveryDayData.EventType.Delivery, ItemId.None, 1),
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

    public static TheoryData<Day, string, int> PointsOfActions => new()
    {
        { Day.Fields, "sow 3 wheat", 3 * PointsForSowing },
        { Day.Fields, "harvest 3 wheat", 3 * PointsForHarvesting },
        { Day.Fields, "cut grass", 0 },
        { Day.Factories, "bake 2 bread", 2 * PointsForBaking },
        { Day.Sorting, "bake 2 bread", GetPointsOnSortingDay(bread: 2) },
        { Day.Sorting, "play", SortingDay.startBlastPoints },
        { Day.Animals, "feed 2 cows", 2 * AnimalDay.feedResources[0].feedPoints },
        { Day.Animals, "milk 2 cows", 2 * AnimalDay.animalResources[0].points },
        { Day.Animals, "cut grass", AnimalDay.grassPoints },
        { Day.Animals, "buy a cow", AnimalDay.buyAnimalPoints },
        { Day.Port, "load 3 containers", 3 * PortDay.fillContainerPoints },
        { Day.Building, "enlarge the barn", BuildingDay.storageUpgradePoints },
        { Day.Building, "deliver", 0 },
        { Day.Delivery, "deliver", DeliveryDay.deliveryPoints },
    };

    /// <summary>A crop brings points for its growing time, and sowing half as many as harvesting.</summary>
    static int PointsForSowing => (int)Math.Ceiling(Wheat.duration.value * .5f / GetSettings<CoreEventFieldDayData>().dayData.koef);

    static int PointsForHarvesting => (int)Math.Ceiling(Wheat.duration.value / GetSettings<CoreEventFieldDayData>().dayData.koef);

    /// <summary>A product brings more points the more complex it is.</summary>
    static int PointsForBaking
    {
        get
        {
            float complexity = ContentFiles.Get<ItemData>("bread").complexity;
            return (int)Math.Ceiling(complexity * complexity * GetSettings<CoreEventFactoryDayData>().koef);
        }
    }

    [Theory]
    [MemberData(nameof(PointsOfActions))]
    public void EachDayOfTheTownWeekCountsItsOwnActions(Day day, string action, int points)
    {
        using var player = new TestPlayer();
        var week = (CoreEventPromoProgress)PromoProgress.Create(TestEvents.Week);
        player.Module<Promotions>().progress[TestEvents.Week] = week;
        player.AdvanceTime(Duration.Days((int)day));
        PostponeAwards(week, day);
        Actions[action]();
        Assert.Equal(points, week.GetCurrentArticleProgress()!.points);
    }

    /// <summary>The player does the same work on every day of the week. Each day counts another part of it.</summary>
    [Theory]
    [InlineData(Day.Fields), InlineData(Day.Factories), InlineData(Day.Sorting), InlineData(Day.Animals)]
    [InlineData(Day.Port), InlineData(Day.Building), InlineData(Day.Delivery)]
    public async Task OrdinaryActionsCountOnTheirDayOfTheTownWeek(Day day)
    {
        var player = await WorkDay.CreatePlayer();
        await player.StartPromotion(TestEvents.Week);
        player.Wait(Duration.Days((int)day));
        await player.Play(new PostponeAwardsRequest { day = day });
        var (loaded, brought) = await WorkDay.Do(player);

        int expected = day switch
        {
            Day.Fields => 2 * PointsForSowing + 2 * PointsForHarvesting,
            // The player bakes one bread. The start counts as much as the finished bread.
            Day.Factories => 2 * PointsForBaking,
            Day.Sorting => 2 * GetPointsOnSortingDay(bread: 1) + SortingDay.startBlastPoints + SortingDay.winBlastPoints,
            Day.Animals => 2 * AnimalDay.feedResources[0].feedPoints + 2 * AnimalDay.animalResources[0].points
                + AnimalDay.grassPoints + AnimalDay.buyAnimalPoints,
            Day.Port => loaded * PortDay.fillContainerPoints + PortDay.sendShipPoints + brought * PortDay.receiveItemsPoints,
            // A finished house also counts like the start of a building.
            Day.Building => BuildingDay.startBuildingPoints + BuildingDay.endBuildingPoints + BuildingDay.startBuildingPoints
                + BuildingDay.storageUpgradePoints + BuildingDay.buySlotPoints + BuildingDay.extendPoints + BuildingDay.factoryUpgradePoints,
            _ => DeliveryDay.deliveryPoints,
        };
        var week = (CoreEventPromoProgress)player.Server<Promotions>().progress[TestEvents.Week]!;
        Assert.Equal(expected, week.articleProgresses[(int)day]!.points);
    }

    /// <summary>Returns the points of the sorting day, on which the duration of some recipes counts. Only the total is rounded.</summary>
    static int GetPointsOnSortingDay(int bread) => (int)Math.Ceiling(SortingDay.koef * bread * Bread.duration.value / GameTime.MINUTE);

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
