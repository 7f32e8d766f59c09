namespace Corvane;

/// <summary>The generator that created a market offer. Profiles store the values, so never change or reuse one.</summary>
public enum MarketGeneratorType
{
    Default = 0,
    Special = 1,
    Material = 2,
}
