namespace Corvane;

/// <summary>Where the market shows special offers and building materials: the index of the first one, and the distance to each next one.</summary>
public class MarketOfferMixer
{
    public int firstSpecialOfferIndexInMarket;
    public RangeInt nextSpecialOfferIndexInMarket;
    public RangeInt firstMaterialOfferIndexInMarket;
    public RangeInt nextMaterialOfferIndexInMarket;
}
