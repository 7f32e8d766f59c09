namespace Corvane;

/// <summary>Where special and material offers stand in the row.</summary>
public class MarketOfferMixer
{
    public int firstSpecialOfferIndexInMarket;
    public RangeInt nextSpecialOfferIndexInMarket;
    public RangeInt firstMaterialOfferIndexInMarket;
    public RangeInt nextMaterialOfferIndexInMarket;
}
