namespace Corvane;

/// <summary>The positions at which the market shows special offers and building materials.</summary>
public class MarketOfferMixer
{
    public int firstSpecialOfferIndexInMarket;
    public RangeInt nextSpecialOfferIndexInMarket;
    public RangeInt firstMaterialOfferIndexInMarket;
    public RangeInt nextMaterialOfferIndexInMarket;
}
