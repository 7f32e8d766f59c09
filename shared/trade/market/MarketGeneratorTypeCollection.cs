namespace Corvane;

/// <summary>A time for each kind of market offer.</summary>
public sealed class MarketGeneratorTypeCollection : EnumStringCollection<MarketGeneratorType, Timestamp>;
