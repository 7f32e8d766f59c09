namespace Corvane;

/// <summary>
/// The fixed order in which profiles load the modules. It also applies to modules that observe all events or report
/// missing items.
/// </summary>
static class ModuleOrder
{
    static readonly Dictionary<string, int> Positions = new[]
    {
        "Advertisement", "ArchitectureBureau", "Blast", "Cargoport", "Cheat", "Expeditions", "ExpeditionObstacles",
        "ExpeditionScenes", "Experiments", "FarmDog", "Grass", "Hydroplanes", "Inventory", "Manufacture", "Market",
        "Orderboard", "Payments", "Perks", "PlayerCity", "SkinReward", "Expansions", "PlayerMap", "Roads", "Promotions",
        "Quests", "Stories", "RNG", "Recipes", "SeasonPass", "Status", "TLE", "Tales", "Tutorial", "Variables",
    }.Index().ToDictionary(entry => entry.Item, entry => entry.Index);

    /// <summary>Sorts the modules. Those that the list doesn't contain come last, in the order of their full names.</summary>
    public static IEnumerable<Type> Sort(IEnumerable<Type> modules) => modules
        .OrderBy(type => Positions.GetValueOrDefault(type.Name, int.MaxValue))
        .ThenBy(type => type.FullName, StringComparer.Ordinal);
}
