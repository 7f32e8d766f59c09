namespace Corvane;

/// <summary>What farm areas cost.</summary>
public class ExpansionsConfig : GameItemSingleton<ExpansionsConfig>
{
    /// <summary>The first area that is bought, the second, and so on; the last entry serves all later ones.</summary>
    public FarmExpansionRequirements[] farm = [];

    public FarmExpansionMigration[] farmMigrations = [];

    public FarmExpansionMigration? GetFarmMigration(int version) =>
        Array.Find(farmMigrations, migration => migration.moduleVersion == version);
}
