namespace Corvane;

/// <summary>An offer to buy a look for a place of the city.</summary>
public class CitySlotSkinPromoData : PromoData
{
    public CitySlotSkinData? skin;
}
