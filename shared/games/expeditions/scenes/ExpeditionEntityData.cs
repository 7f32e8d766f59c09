using System.Numerics;

namespace Corvane;

/// <summary>A thing that stands on the map of an expedition.</summary>
public abstract class ExpeditionEntityData : GameItem
{
    /// <summary>In cells.</summary>
    public Vector2Int size = Vector2Int.one;

    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    /// <summary>Where signs over it stand.</summary>
    public Vector3 uiOffset;

    /// <summary>Of several things that a task asks for, the player is led to the nearest. Above 1, this one counts as farther away.</summary>
    public float distanceCoef = 1;

    /// <summary>All that it may look like.</summary>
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

/// <summary>It looks different with each step that is built.</summary>
public class ExpeditionBuildingData : ExpeditionEntityData
{
    public AssetReferenceGameObject[] states = [];

    /// <summary>A bridge or stairs: once they are built one can walk there.</summary>
    public bool passableOnBuilt;

    /// <summary>Looks that other goals than its own give it. The last that fits counts.</summary>
    public ExpeditionViewState[] viewStates = [];

    /// <summary>Scenes that show the building themselves, such as a boat that leaves.</summary>
    public ScenarioData[] hideOnScenario = [];

    public override IEnumerable<AssetReferenceGameObject> GetAllViews() => [view, .. states];
}

/// <summary>How a building looks while a goal has come so far.</summary>
public class ExpeditionViewState
{
    /// <summary>0 is its first view, 1 the first of its states.</summary>
    public int stateIndex;

    public ExpeditionNode expeditionNode = null!;

    /// <summary>Any of them.</summary>
    public NodeState nodeStateMask;
}

/// <summary>It is in the way until it is cleared.</summary>
public class ExpeditionObstacleData : ExpeditionEntityData
{
    public ItemStack[] cost = [];
    public ItemStack[] reward = [];

    /// <summary>In seconds.</summary>
    public float demolishTime = 1;

    public string AnalyticsCaption => name;

    public ItemStack EnergyCost => ItemStack.ExpeditionEnergy(cost.Where(IsEnergy).Sum(stack => stack.amount));

    public IEnumerable<ItemStack> CostExceptEnergy => cost.Where(stack => stack.exists && !IsEnergy(stack));

    /// <summary>What is left to pay.</summary>
    public IEnumerable<ItemStack> GetCost(int energySpent) => cost.Where(stack => stack.exists)
        .Select(stack => IsEnergy(stack) ? stack.WithAmount(Math.Max(stack.amount - energySpent, 0)) : stack);

    static bool IsEnergy(ItemStack stack) => stack.exists && stack.IsCurrency(CurrencyType.ExpeditionEnergy);
}
