namespace Corvane;

/// <summary>What building sites look like, by the size of what is built.</summary>
public sealed class BuildingConstructConfig
{
    public ConstructViewData[] constructs2x2 = [], constructs3x3 = [], houseConstructs = [], defaultCityConstructs = [];
    public AssetReferenceGameObject? doghouseConstruct;
}

public sealed class ConstructViewData
{
    /// <summary>Shown from this share of the time on.</summary>
    public float progress;

    public AssetReferenceGameObject view = new();
}
