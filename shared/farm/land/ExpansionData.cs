namespace Corvane;

/// <summary>An expansion: a piece of the farm's land that the player can buy.</summary>
public class ExpansionData
{
    public RectInt rect;

    /// <summary>Whether the expansion is open from the start.</summary>
    public bool initial;

    /// <summary>The indices of the adjacent expansions. At least one of them must be open before the player can buy this one.</summary>
    public int[] neighbours = [];

    /// <summary>The expansion's own price and conditions. If empty, they depend on the number of expansions bought so far.</summary>
    public FarmExpansionRequirements customRequirements = new();
}
