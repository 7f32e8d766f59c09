namespace Corvane;

/// <summary>A decoration that is built once.</summary>
public class CityDecorationSlotData : CitySlotData
{
    public ItemStack[] cost = [];
    public ItemStack[] reward = [];
    public Duration duration;

    public override Type InstanceType => typeof(CityDecorationInstanceData);
}
