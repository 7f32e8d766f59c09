using Corvane.Modules;

namespace Corvane;

/// <summary>Harder orders for players who have done a day's worth of ordinary ones.</summary>
public class HardcoreOrderGenerator : OrderBoardGenerator
{
    public LevelDependency maxDefaultOrdersPerDay;

    /// <summary>The idlest part of the factories that these orders leave alone.</summary>
    public int deleteFreeFactoryPercent;
    public int deleteFreeAnimalsPercent;

    /// <summary>Raises the complexity cap with each hard order collected that day.</summary>
    public float MaxComplexityIncreaseCoef;

    /// <summary>Raises the lower end of the complexity with each hard order collected that day.</summary>
    public float MinComplexityIncreasePercent;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Hardcore;

    public override Order? TryGenerateOrder(Orderboard board) => maxDefaultOrdersPerDay.Current > board.dailyCompleted
        ? null
        : MakeOrder(OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: true));

    public override void OnTestGeneration(Orderboard board) => board.dailyCompleted = maxDefaultOrdersPerDay;
}
