using Corvane.Modules;

namespace Corvane;

/// <summary>Generates harder orders for players who have already completed many orders on the same day.</summary>
/// <remarks>
/// The complexity of an order is the effort of producing all its items. Each hard order that the player completes makes the next ones more complex, until
/// the day ends.
/// </remarks>
public class HardcoreOrderGenerator : OrderBoardGenerator
{
    /// <summary>The number of orders, of any type, that the player must complete on one day before hard orders begin.</summary>
    public LevelDependency maxDefaultOrdersPerDay;

    /// <summary>The percentage of factories whose products hard orders leave out: those of which orders and ships need the fewest products.</summary>
    public int deleteFreeFactoryPercent;

    /// <summary>The percentage of animals' pens whose products hard orders leave out, chosen in the same way.</summary>
    public int deleteFreeAnimalsPercent;

    /// <summary>The factor, such as 1.03, by which each completed hard order increases the maximum complexity of the next ones.</summary>
    public float MaxComplexityIncreaseCoef;

    /// <summary>A factor of the same kind for <see cref="DefaultOrderGenerator.targetComplexityFactor"/>. Despite its name, it isn't a percentage.</summary>
    public float MinComplexityIncreasePercent;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Hardcore;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        bool hasCompletedEnough = board.dailyCompleted >= maxDefaultOrdersPerDay.Current;
        return hasCompletedEnough ? MakeOrder(OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: true)) : null;
    }

    /// <summary>Returns by how much the next hard order is more complex than an ordinary one.</summary>
    /// <returns>The factors for <see cref="DefaultOrderGenerator.targetComplexityFactor"/> and for the maximum complexity.</returns>
    public (float Target, float Maximum) GetComplexityFactors()
    {
        float target = 1, maximum = 1;
        for (int i = 0; i < Orderboard.InstanceReadonly.dailyCompletedHardcore; i++)
        {
            target *= MinComplexityIncreasePercent;
            maximum *= MaxComplexityIncreaseCoef;
        }
        return (target, maximum);
    }

    public override void OnTestGeneration(Orderboard board) => board.dailyCompleted = maxDefaultOrdersPerDay;
}
