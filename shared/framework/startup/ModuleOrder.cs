using Corvane.Modules;

namespace Corvane;

/// <summary>The default order for loading modules and calling their <see cref="IAllEventsObserver"/> and <see cref="IDeficitSource"/> methods.</summary>
static class ModuleOrder
{
    static readonly Dictionary<string, int> Positions = new[]
    {
        nameof(Advertisement), nameof(ArchitectureBureau), nameof(Blast), nameof(Cargoport), nameof(Cheat), nameof(Expeditions),
        nameof(ExpeditionObstacles), nameof(ExpeditionScenes), nameof(Experiments), nameof(FarmDog), nameof(Grass),
        nameof(Hydroplanes), nameof(Inventory), nameof(Manufacture), nameof(Market), nameof(Orderboard), nameof(Payments),
        nameof(Perks), nameof(PlayerCity), nameof(SkinReward), nameof(Expansions), nameof(PlayerMap), nameof(Roads),
        nameof(Promotions), nameof(Quests), nameof(Stories), nameof(RNG), nameof(Recipes), nameof(SeasonPass), nameof(Status),
        nameof(TLE), nameof(Tales), nameof(Tutorial), nameof(Variables),
    }.Index().ToDictionary(entry => entry.Item, entry => entry.Index);

    /// <summary>Sorts the modules. Modules without a fixed position come last, in the order of their full names.</summary>
    public static IEnumerable<Type> Sort(IEnumerable<Type> modules) => modules
        .OrderBy(type => Positions.GetValueOrDefault(type.Name, int.MaxValue))
        .ThenBy(type => type.FullName, StringComparer.Ordinal);
}
