using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>A factory that can get better, whether the player has it or not.</summary>
/// <param name="BuildingData">What it is.</param>
/// <param name="recipesData">What it makes.</param>
/// <param name="Entity">The one on the farm; null when there is none yet.</param>
public sealed record UpgradesCenterItemViewData(ProductionBuildingData BuildingData, FactoryRecipesData recipesData, FactoryEntityBehaviour? Entity)
{
    /// <summary>What the player lacks before any upgrade can be bought; null for nothing.</summary>
    public Requirement? Requirement => recipesData.upgrades!.GetRequirement();

    public int Level => Entity?.Level ?? 1;

    public bool MaxLevel => Level >= recipesData.levels.Length;

    /// <summary>Of the next level; null when there is none.</summary>
    public ItemStack[]? Cost => recipesData.levels.At(Level)?.cost;

    /// <summary>It must be built first.</summary>
    public bool Locked => Entity is not { Unlocked: true, IsBuilt: true };

    /// <summary>What its upgrades have brought so far.</summary>
    public IEnumerable<(RecipesUpgradeData Upgrade, int Value)> GetUpgradesData() =>
        from id in Entity?.Upgrades?.Active.Order() ?? Enumerable.Empty<FileId>()
        let upgrade = recipesData.upgrades![id]
        where upgrade != null
        select (upgrade, Entity!.GetUpgradeValue(id, out _));
}
