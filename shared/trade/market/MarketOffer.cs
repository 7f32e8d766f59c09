namespace Corvane;

[SharedSerializable]
public sealed class MarketOffer
{
    public ItemStack[] cost { get; internal set; } = [];

    public ItemStack[] reward { get; internal set; } = [];

    public MarketGeneratorType type { get; internal set; }

    /// <summary>What makes the offer special; null for an ordinary one.</summary>
    public MarketSpecialOfferData? specialData { get; internal set; }
}
