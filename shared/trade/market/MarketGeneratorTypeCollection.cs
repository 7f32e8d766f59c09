namespace Corvane;

/// <summary>A time for each type of market offer.</summary>
public sealed class MarketGeneratorTypeCollection : EnumStringCollection<MarketGeneratorType, Timestamp>;
