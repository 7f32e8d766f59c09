namespace Corvane;

/// <summary>A building on the map of an expedition, such as a bridge. The player constructs it, or makes products there, for goals of the expedition.</summary>
/// <remarks>
/// At first, the model is the <see cref="ExpeditionEntityData.view"/>, for example a broken bridge. When the player has constructed the building, the model is
/// the last of the <see cref="states"/>. The <see cref="viewStates"/> have priority over both.
/// </remarks>
public class ExpeditionBuildingData : ExpeditionEntityData
{
    /// <summary>Further models. The last one is the finished building. Any others are only shown by <see cref="viewStates"/>.</summary>
    public AssetReferenceGameObject[] states = [];

    /// <summary>Whether characters can walk across the finished building, such as a bridge or stairs.</summary>
    public bool passableOnBuilt;

    /// <summary>Models that the building shows depending on the states of goals. If several of them apply, the last one is shown.</summary>
    public ExpeditionViewState[] viewStates = [];

    /// <summary>The scenarios that show the building themselves, for example while it moves. During them, the building on the map is hidden.</summary>
    public ScenarioData[] hideOnScenario = [];

    public override IEnumerable<AssetReferenceGameObject> GetAllViews() => [view, .. states];
}

/// <summary>The model that a building shows while a goal is in one of the given states.</summary>
public class ExpeditionViewState
{
    /// <summary>The index of the model: 0 is the building's <c>view</c>, 1 the first of its <c>states</c>.</summary>
    public int stateIndex;

    /// <summary>The goal, which needn't be about this building.</summary>
    public ExpeditionNode expeditionNode = null!;

    /// <summary>The states of <see cref="expeditionNode"/> in which the building shows this model.</summary>
    public NodeState nodeStateMask;
}
