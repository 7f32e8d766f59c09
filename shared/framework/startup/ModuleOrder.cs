namespace Corvane;

/// <summary>
/// The order of the modules, which the scan can't know. Profiles load them in this order, and events and deficits
/// reach them in it.
/// </summary>
static class ModuleOrder
{
    static readonly Dictionary<string, int> Places = new[]
    {
        "Advertisement", "ArchitectureBureau", "Blast", "Cargoport", "Cheat", "Expeditions", "ExpeditionObstacles",
        "ExpeditionScenes", "Experiments", "FarmDog", "Grass", "Hydroplanes", "Inventory", "Manufacture", "Market",
        "Orderboard", "Payments", "Perks", "PlayerCity", "SkinReward", "Expansions", "PlayerMap", "Roads", "Promotions",
        "Quests", "Stories", "RNG", "Recipes", "SeasonPass", "Status", "TLE", "Tales", "Tutorial", "Variables",
    }.Index().ToDictionary(entry => entry.Item, entry => entry.Index);

    /// <summary>Modules that the list doesn't know come last, by name.</summary>
    public static IEnumerable<Type> Sort(IEnumerable<Type> modules) => modules
        .OrderBy(type => Places.GetValueOrDefault(type.Name, int.MaxValue))
        .ThenBy(type => type.FullName, StringComparer.Ordinal);
}
