namespace Corvane;

/// <summary>A board in the town that offers a rewarded video.</summary>
public class CityAdvertisementSlotData : CitySlotData
{
    public AdvertisementData data = null!;

    public override Type InstanceType => typeof(CityAdvertisementInstanceData);
}
