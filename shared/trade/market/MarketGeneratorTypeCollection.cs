namespace Corvane;

/// <summary>A point in time for each type of market offer, such as the end of its cooldown.</summary>
public sealed class MarketGeneratorTypeCollection : EnumStringCollection<MarketGeneratorType, Timestamp>;
