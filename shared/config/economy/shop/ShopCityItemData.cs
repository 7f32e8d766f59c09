namespace Corvane;

/// <summary>Shows something that can be built in the city.</summary>
public class ShopCityItemData : ShopItemData
{
    public CitySlotData slotData = null!;
}
