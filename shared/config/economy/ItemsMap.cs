namespace Corvane;

/// <summary>The item-economy map of the current player.</summary>
public static class ItemsMap
{
    public static ItemsMapCalc Instance { get; } = new();
}
