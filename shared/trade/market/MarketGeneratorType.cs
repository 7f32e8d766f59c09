namespace Corvane;

/// <summary>What made a market offer. Markets store the numbers: never change or reuse one.</summary>
public enum MarketGeneratorType
{
    Default = 0,
    Special = 1,
    Material = 2,
}
