namespace Corvane;

/// <summary>Sells bundles for cash, at a discount.</summary>
public class SpecialMarketGenerator : LimitedMarketGenerator
{
    public MarketSpecialOffersData? specialOffers;

    public override MarketGeneratorType Type => MarketGeneratorType.Special;
}
