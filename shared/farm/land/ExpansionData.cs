namespace Corvane;

/// <summary>An area of the farm.</summary>
public class ExpansionData
{
    public RectInt rect;

    /// <summary>Open from the start.</summary>
    public bool initial;

    /// <summary>The area can be bought when one of these is open.</summary>
    public int[] neighbours = [];

    /// <summary>A price of its own, instead of the one by order of purchase.</summary>
    public FarmExpansionRequirements customRequirements = new();
}
