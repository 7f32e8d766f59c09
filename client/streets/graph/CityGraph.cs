namespace Corvane.Streets;

/// <summary>The streets of the town. The content build creates them from <c>land.json</c> and <c>city.json</c>.</summary>
public sealed class CityGraph : DataAsset
{
    public const string Streets = "streets";

    public Node[] Nodes = [];

    /// <summary>Paved areas inside larger ones, such as the circle in the centre of a town square.</summary>
    public SlicedAreaData[] Slices = [];
}
