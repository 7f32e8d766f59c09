using Corvane.Farm;
using Corvane.Games;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;
using DayType = Corvane.CoreEventDayData.DayType;

namespace Corvane.Events;

/// <summary>Finds the building or other object where a task of the town week can be done, preferably one that is ready for the task.</summary>
public static class ArticleTasks
{
    static GameScenePlayerMap? Farm => GameScenePlayerMap.Get();
    static GameScenePlayerCity? Town => GameScenePlayerCity.Get();

    /// <summary>Returns the object for the task, which may not be ready for it yet. Null if there is none at the moment.</summary>
    public static EntityBehaviour? Find(CoreEventDayData day, DayType task) => task switch
    {
        DayType.CropField => Best<FarmEntityBehaviour>(field => field.Recipes is { IsEmpty: true }),
        DayType.HarvestField => Best<FarmEntityBehaviour>(field => field.Recipes is { Finished: true }),
        DayType.FactoryDone => Best<FactoryEntityBehaviour>(factory => factory.Recipes is { Finished: true }),
        DayType.FactoryStart => Best<FactoryEntityBehaviour>(factory => factory.Recipes is { CanStart: true }),
        DayType.Recycle when day is CoreEventRecycleDayData { TargetRecipes: { } recipes } =>
            Best<FactoryEntityBehaviour>(factory => factory.Recipes is { CanStart: true }, factory => recipes.Equals(factory.Recipes?.data)),
        DayType.AnimalFeed => Best<AnimalsEntityBehaviour>(pen => pen.Recipes is { CanStart: true }),
        DayType.AnimalHarvest => Best<AnimalsEntityBehaviour>(pen => pen.Recipes is { Finished: true }),
        DayType.BuyAnimals => Best<AnimalsEntityBehaviour>(pen => pen.Recipes is { } host && host.slotCount < host.MaxSlotCount),
        DayType.Ship => Slot<PortEntityBehaviour>(),
        DayType.Blast => Slot<GarbageTruckEntityBehaviour>(),
        DayType.OrderBoard => Slot<OrderboardEntityBehaviour>(),
        DayType.Storage => Slot<Corvane.Town.BarnEntityBehaviour>(),
        DayType.District => Town?.GetDistrict(CityDistrictBehaviour.NextDistrictId),
        DayType.StartBuilding =>
            Town?.GetSlots<CityBuildingBehaviour>()
                .Where(building => building is not FarmDoghouseEntityBehaviour && building.CanBegin)
                .MaxBy(building => building.CanPay),
        DayType.EndBuilding => Town?.GetSlots<CityBuildingBehaviour>().FirstOrDefault(building => building.CanFinishBuild),
        DayType.Grass => GameSceneGrass.Get()?.Entities.FirstOrDefault(),
        DayType.Mill => GetBuildings<ManufactureEntityBehaviour>().FirstOrDefault(),
        DayType.FarmExpansion => Farm?.Expansions.FirstOrDefault(land => land is { Locked: true, CanBuyExpansion: true }),
        _ => null,
    };

    /// <summary>Returns the building that a <see cref="DayType.Recycle"/> task needs, if the shop sells it. Null for all other tasks.</summary>
    public static PlayerEntityData? FindOffer(CoreEventDayData day, DayType task) =>
        task == DayType.Recycle && day is CoreEventRecycleDayData { TargetRecipes: { } recipes }
        && ItemsMap.Instance.GetProductionBuilding(recipes) is { } building && ShopData.Instance.IsInShop(building)
            ? building
            : null;

    /// <summary>Returns the player's buildings of a class, without those under construction.</summary>
    public static IEnumerable<T> GetBuildings<T>() where T : BuildingEntityBehaviour =>
        Farm?.PlayerEntities.OfType<T>().Where(building => building.UnlockedAndBuilt) ?? [];

    /// <summary>Returns a building that is ready for the task, or otherwise any building that fits.</summary>
    static T? Best<T>(Func<T, bool> isReady, Func<T, bool>? fits = null) where T : BuildingEntityBehaviour =>
        GetBuildings<T>().Where(building => fits?.Invoke(building) != false).OrderByDescending(isReady).FirstOrDefault();

    static T? Slot<T>() where T : CitySlotBehaviour => Town?.GetSlot<T>() is { Interactable: true } slot ? slot : null;
}
