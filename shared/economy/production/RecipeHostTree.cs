namespace Corvane;

/// <summary>A fruit tree, which decays after a number of harvests.</summary>
public sealed class RecipeHostTree : RecipeHostSingle
{
    /// <summary>Harvests since the tree was planted or restored.</summary>
    public int currentHarvest { get; internal set; }
}
