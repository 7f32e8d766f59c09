using Corvane.Modules;

namespace Corvane;

/// <summary>Generates harder orders for players who have completed a certain number of orders on the same day.</summary>
public class HardcoreOrderGenerator : OrderBoardGenerator
{
    public LevelDependency maxDefaultOrdersPerDay;

    /// <summary>The percentage of factories that hard orders ignore. The least busy factories are ignored first.</summary>
    public int deleteFreeFactoryPercent;
    public int deleteFreeAnimalsPercent;

    /// <summary>The factor by which the maximum complexity of hard orders is multiplied for each hard order completed on the same day.</summary>
    public float MaxComplexityIncreaseCoef;

    /// <summary>The factor that multiplies <see cref="DefaultOrderGenerator.targetComplexityFactor"/> for each hard order completed on the same day.</summary>
    public float MinComplexityIncreasePercent;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Hardcore;

    public override Order? TryGenerateOrder(Orderboard board) => maxDefaultOrdersPerDay.Current > board.dailyCompleted
        ? null
        : MakeOrder(OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: true));

    /// <summary>Returns by how much the next hard order is more complex than an ordinary one. Each hard order completed today increases this.</summary>
    /// <returns>The factors for <see cref="DefaultOrderGenerator.targetComplexityFactor"/> and for the maximum complexity.</returns>
    public (float Min, float Max) GetComplexityFactors()
    {
        float min = 1, max = 1;
        for (int i = 0; i < Orderboard.InstanceReadonly.dailyCompletedHardcore; i++)
        {
            min *= MinComplexityIncreasePercent;
            max *= MaxComplexityIncreaseCoef;
        }
        return (min, max);
    }

    public override void OnTestGeneration(Orderboard board) => board.dailyCompleted = maxDefaultOrdersPerDay;
}
