namespace Corvane;

/// <summary>The city as it was laid out: its districts and every slot placed in it.</summary>
public class CityData : GameItemSingleton<CityData>
{
    /// <summary>In the order in which they are unlocked; the position is the district's number.</summary>
    public Variant<CityDistrictData>[] districts = [];

    public Variant<CitySlotInstanceData>[] slots = [];
}
