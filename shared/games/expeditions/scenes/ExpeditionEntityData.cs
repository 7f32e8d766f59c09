using System.Numerics;

namespace Corvane;

/// <summary>An object on the map of an expedition.</summary>
public abstract class ExpeditionEntityData : GameItem
{
    /// <summary>The size of the object, in cells.</summary>
    public Vector2Int size = Vector2Int.one;

    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    /// <summary>The position of signs above the object, relative to the object. If it is zero, the signs are at the top of the model.</summary>
    public Vector3 uiOffset;

    /// <summary>A factor for the distance to the object when the nearest of several targets is chosen. Above 1, the object counts as farther away.</summary>
    public float distanceCoef = 1;

    /// <summary>Returns all views of the object: <see cref="view"/> and, for a building, those in <c>states</c>.</summary>
    public virtual IEnumerable<AssetReferenceGameObject> GetAllViews() => [view];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (size.x < 1 || size.y < 1)
            result.LogError("Entity size should be > 0", Validation.Flags.Default);
        if (view.IsNull())
            result.NoAsset(nameof(view));
    }
}

/// <summary>A building on the map of an expedition. Its model changes when the building is finished, and can also depend on the states of goals.</summary>
public class ExpeditionBuildingData : ExpeditionEntityData
{
    public AssetReferenceGameObject[] states = [];

    /// <summary>Whether characters can walk across the finished building, such as a bridge or stairs.</summary>
    public bool passableOnBuilt;

    /// <summary>Views that depend on the states of goals. If several of them apply, the last one is shown.</summary>
    public ExpeditionViewState[] viewStates = [];

    /// <summary>The scenarios that show the building themselves, for example while it moves. During them, the building on the map is hidden.</summary>
    public ScenarioData[] hideOnScenario = [];

    public override IEnumerable<AssetReferenceGameObject> GetAllViews() => [view, .. states];
}

/// <summary>The view that a building shows while a goal is in one of the given states.</summary>
public class ExpeditionViewState
{
    /// <summary>The index of the view to show: 0 is the building's <c>view</c>, 1 the first of its <c>states</c>.</summary>
    public int stateIndex;

    public ExpeditionNode expeditionNode = null!;

    /// <summary>The states of <see cref="expeditionNode"/> in which the building shows this view.</summary>
    public NodeState nodeStateMask;
}

/// <summary>An object that blocks the path until the player clears it.</summary>
public class ExpeditionObstacleData : ExpeditionEntityData
{
    public ItemStack[] cost = [];
    public ItemStack[] reward = [];

    /// <summary>The time that it takes to clear the obstacle, in seconds.</summary>
    public float demolishTime = 1;

    public string AnalyticsCaption => name;

    public ItemStack EnergyCost => ItemStack.ExpeditionEnergy(cost.Where(IsEnergy).Sum(stack => stack.amount));

    public IEnumerable<ItemStack> CostExceptEnergy => cost.Where(stack => stack.exists && !IsEnergy(stack));

    /// <summary>Returns the obstacle's price minus the energy that the player has already paid.</summary>
    public IEnumerable<ItemStack> GetCost(int energySpent) => cost.Where(stack => stack.exists)
        .Select(stack => IsEnergy(stack) ? stack.WithAmount(Math.Max(stack.amount - energySpent, 0)) : stack);

    static bool IsEnergy(ItemStack stack) => stack.exists && stack.IsCurrency(CurrencyType.ExpeditionEnergy);
}
