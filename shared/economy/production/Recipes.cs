namespace Corvane.Modules;

/// <summary>What every field, tree, animal house and factory of the farm produces.</summary>
[ModuleVersion(3)]
public sealed partial class Recipes : Module<Recipes>
{
    /// <summary>Recipes started in animal houses since the profile began.</summary>
    public int totalAnimalsRecipes { get; internal set; }

    public BuildingRecipes buildings { get; internal set; } = new();

    /// <summary>Upgrades of each factory's recipes; no entry means that none was bought.</summary>
    public ItemCollection<BuildingRecipesData, RecipesUpgrades> upgrades { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        buildings ??= new();
        upgrades ??= new();
    }
}
