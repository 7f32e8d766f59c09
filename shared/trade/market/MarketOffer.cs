namespace Corvane;

[SharedSerializable]
public sealed class MarketOffer
{
    public ItemStack[] cost { get; internal set; } = [];

    public ItemStack[] reward { get; internal set; } = [];

    public MarketGeneratorType type { get; internal set; }

    /// <summary>The record of a special offer. Null for all others.</summary>
    public MarketSpecialOfferData? specialData { get; internal set; }
}
