namespace Corvane.Modules;

/// <summary>The market's row of offers.</summary>
[ModuleVersion(2)]
public sealed partial class Market : Module<Market>
{
    /// <summary>Null before the market is built; a bought offer leaves null in its place.</summary>
    public MarketOffer?[]? slots { get; internal set; }

    /// <summary>The last refresh, which keeps to a fixed grid.</summary>
    public Timestamp updated { get; internal set; }

    /// <summary>Until when each kind of offer stays away.</summary>
    public MarketGeneratorTypeCollection cooldownByType { get; internal set; } = new();

    /// <summary>Special offers that have been shown.</summary>
    public List<MarketSpecialOfferData> usedSpecials { get; internal set; } = [];

    public int purchasedSlots { get; internal set; }

    public override void Deserialize(SerializeMode mode)
    {
        cooldownByType ??= new();
        usedSpecials ??= [];
    }
}
