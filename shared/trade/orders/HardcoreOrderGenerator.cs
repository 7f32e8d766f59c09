using Corvane.Modules;

namespace Corvane;

/// <summary>Generates harder orders for players who have completed a certain number of ordinary orders on the same day.</summary>
public class HardcoreOrderGenerator : OrderBoardGenerator
{
    public LevelDependency maxDefaultOrdersPerDay;

    /// <summary>The percentage of factories that hard orders ignore. The least busy factories are ignored first.</summary>
    public int deleteFreeFactoryPercent;
    public int deleteFreeAnimalsPercent;

    /// <summary>The factor by which each hard order completed on a day increases the maximum complexity of further hard orders on that day.</summary>
    public float MaxComplexityIncreaseCoef;

    /// <summary>The factor by which each hard order completed on a day increases the minimum complexity of further hard orders on that day.</summary>
    public float MinComplexityIncreasePercent;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Hardcore;

    public override Order? TryGenerateOrder(Orderboard board) => maxDefaultOrdersPerDay.Current > board.dailyCompleted
        ? null
        : MakeOrder(OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: true));

    public override void OnTestGeneration(Orderboard board) => board.dailyCompleted = maxDefaultOrdersPerDay;
}
