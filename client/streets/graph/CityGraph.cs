namespace Corvane.Streets;

/// <summary>The streets of the town, as the content build lays them out from the plan of the land.</summary>
public sealed class CityGraph : DataAsset
{
    public const string Streets = "streets";

    public Node[] Nodes = [];

    /// <summary>Where squares are paved in another way.</summary>
    public SlicedAreaData[] Slices = [];
}
