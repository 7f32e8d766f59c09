using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>A factory that can be upgraded, as the academy lists it.</summary>
/// <param name="recipesData">The recipes of the factory. They always have upgrades, because the academy lists no other factories.</param>
/// <param name="Entity">The factory on the farm, or null if the player doesn't have it yet.</param>
public sealed record UpgradesCenterItemViewData(ProductionBuildingData BuildingData, FactoryRecipesData recipesData, FactoryEntityBehaviour? Entity)
{
    /// <summary>The unmet requirement for buying upgrades of this factory, or null if there is none.</summary>
    public Requirement? Requirement => recipesData.upgrades!.GetRequirement();

    public int Level => Entity?.Level ?? 1;

    public bool MaxLevel => Level >= recipesData.levels.Length;

    /// <summary>The price of the next upgrade, or null if the factory has its highest level.</summary>
    public ItemStack[]? Cost => recipesData.GetUpgradeCost(Level);

    /// <summary>Whether the factory can't be upgraded, because it isn't built or its land is closed.</summary>
    public bool Locked => Entity is not { Unlocked: true, IsBuilt: true };

    /// <summary>Returns the kinds of upgrades that the factory has, each with its total effect so far.</summary>
    public IEnumerable<(RecipesUpgradeData Upgrade, int Value)> GetUpgradesData() => Entity is not { Upgrades: { } bought }
        ? []
        : from id in bought.Active.Order()
          let upgrade = recipesData.upgrades![id]
          where upgrade != null
          select (upgrade, Entity.GetUpgradeValue(id, out _));
}
