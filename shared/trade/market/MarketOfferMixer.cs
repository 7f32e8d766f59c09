namespace Corvane;

/// <summary>The positions of special and material offers among all slots.</summary>
public class MarketOfferMixer
{
    public int firstSpecialOfferIndexInMarket;
    public RangeInt nextSpecialOfferIndexInMarket;
    public RangeInt firstMaterialOfferIndexInMarket;
    public RangeInt nextMaterialOfferIndexInMarket;
}
