namespace Corvane;

/// <summary>The generator that created a market offer. Profiles store the names and the values, so never change or reuse them.</summary>
public enum MarketGeneratorType
{
    Default = 0,
    Special = 1,
    Material = 2,
}
