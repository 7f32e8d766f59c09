using Corvane.Farm;
using static Corvane.CoreEventBehaviour;
using DayType = Corvane.CoreEventDayData.DayType;

namespace Corvane.Events;

/// <summary>Computes how many points the tasks of the town week give.</summary>
public static class ArticlePoints
{
    /// <summary>Returns the smallest and largest number of points that the player can currently get for doing a task once.</summary>
    /// <returns>Null if the task gives no points.</returns>
    public static (int Least, int Most)? Find(CoreEventDayData day, DayType task)
    {
        var rules = day.Behaviours;
        int[] points = [.. GetDeeds(day, task)
            .Select(deed => rules.Sum(rule => rule.TryProcess(deed, out var earned) ? earned.points : 0))
            .Where(sum => sum > 0)];
        return points.Length == 0 ? null : (points.Min(), points.Max());
    }

    /// <summary>Returns an event for each way to do the task once, such as one for each recipe that the player can use.</summary>
    static IEnumerable<Base.BaseEvent> GetDeeds(CoreEventDayData day, DayType task) => task switch
    {
        DayType.CropField => GetRecipes<FarmEntityBehaviour>().Select(recipe => new FieldCrop.Event(recipe, count: 1)),
        DayType.HarvestField => GetRecipes<FarmEntityBehaviour>().Select(recipe => new FieldHarvest.Event(recipe, count: 1)),
        DayType.FactoryStart => GetRecipes<FactoryEntityBehaviour>().Select(recipe => new Factory.Event(recipe, count: 1, Factory.Event.Type.Add)),
        // The rules of both tasks process the events of factories.
        DayType.FactoryDone or DayType.Recycle =>
            GetRecipes<FactoryEntityBehaviour>().Select(recipe => new Factory.Event(recipe, count: 1, Factory.Event.Type.Collect)),
        DayType.AnimalFeed => GetRecipes<AnimalsEntityBehaviour>().Select(recipe => new FeedAnimals.Event(recipe, count: 1)),
        DayType.AnimalHarvest => GetRecipes<AnimalsEntityBehaviour>().Select(recipe => new ReceiveAnimals.Event(recipe, count: 1)),
        DayType.Mill when day is CoreEventAnimalsDayData stable =>
            stable.FeedResources.Select(feed => new MillCollect.Event([ItemStack.Item(GameData.As<ItemData>(feed.feedId)!, 1)], count: 1)),
        DayType.Grass => CreateSimple(CoreEventAnimalsDayData.EventType.Grass),
        DayType.BuyAnimals => CreateSimple(CoreEventAnimalsDayData.EventType.Slots),
        DayType.Ship => CreateSimple(CoreEventShipDayData.EventType.Fill, CoreEventShipDayData.EventType.Send, CoreEventShipDayData.EventType.Receive),
        DayType.Blast => CreateSimple(CoreEventRecycleDayData.EventType.BlastStart, CoreEventRecycleDayData.EventType.BlastReward),
        DayType.OrderBoard => CreateSimple(CoreEventDeliveryDayData.EventType.Delivery),
        DayType.Storage => CreateSimple(CoreEventBuilderDayData.EventType.UpgradeStorage),
        DayType.District => CreateSimple(CoreEventBuilderDayData.EventType.OpenDistrict),
        DayType.StartBuilding => CreateSimple(CoreEventBuilderDayData.EventType.StartBuild),
        DayType.EndBuilding => CreateSimple(CoreEventBuilderDayData.EventType.EndBuild),
        DayType.FarmExpansion => CreateSimple(CoreEventBuilderDayData.EventType.FarmExtension),
        _ => [],
    };

    static IEnumerable<RecipeData> GetRecipes<T>() where T : ProductionEntityBehaviour =>
        ArticleTasks.GetBuildings<T>()
            .Select(building => building.Recipes?.data)
            .OfType<BuildingRecipesData>()
            .Distinct()
            .SelectMany(recipes => recipes.elements)
            .Where(recipe => recipe.CanUse);

    static IEnumerable<Base.BaseEvent> CreateSimple<T>(params T[] deeds) where T : struct, Enum =>
        deeds.Select(deed => new Simple<T>.SimpleEvent(deed, ItemId.None, count: 1));
}
