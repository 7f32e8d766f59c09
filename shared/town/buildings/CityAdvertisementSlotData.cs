namespace Corvane;

/// <summary>A board that offers a video for a reward.</summary>
public class CityAdvertisementSlotData : CitySlotData
{
    public AdvertisementData data = null!;

    public override Type InstanceType => typeof(CityAdvertisementInstanceData);
}
