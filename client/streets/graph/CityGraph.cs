namespace Corvane.Streets;

/// <summary>The streets of the town. The content build creates them from <c>land.json</c> and <c>city.json</c>.</summary>
public sealed class CityGraph : DataAsset
{
    public const string Streets = "streets";

    public Node[] Nodes = [];

    /// <summary>The areas inside the town's squares that have a different paving.</summary>
    public SlicedAreaData[] Slices = [];
}
