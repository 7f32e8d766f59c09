namespace Corvane;

/// <summary>A decoration in the town, which is built once and has no levels.</summary>
public class CityDecorationSlotData : CitySlotData
{
    public ItemStack[] cost = [];
    public ItemStack[] reward = [];
    public Duration duration;

    public override Type InstanceType => typeof(CityDecorationInstanceData);
}
