namespace Corvane;

/// <summary>The prices and conditions of the farm's expansions.</summary>
public class ExpansionsConfig : GameItemSingleton<ExpansionsConfig>
{
    /// <summary>The price of the first expansion that the player buys, the second, and so on. After the last entry, the price stays the same.</summary>
    public FarmExpansionRequirements[] farm = [];

    public FarmExpansionMigration[] farmMigrations = [];

    public FarmExpansionMigration? GetFarmMigration(int version) =>
        Array.Find(farmMigrations, migration => migration.moduleVersion == version);
}
