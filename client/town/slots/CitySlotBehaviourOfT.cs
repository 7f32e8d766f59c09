namespace Corvane.Town;

/// <summary>A lot for one kind of thing.</summary>
/// <typeparam name="TSlot">What may stand there.</typeparam>
/// <typeparam name="TInstance">The place.</typeparam>
/// <typeparam name="TProfile">What the player has made of it.</typeparam>
public abstract class CitySlotBehaviour<TSlot, TInstance, TProfile> : CitySlotBehaviour where TSlot : CitySlotData where TInstance : CitySlotInstanceData where TProfile : PlayerCitySlot
{
    public new TSlot slotData => (TSlot)base.slotData;

    public new TInstance sceneSlot => (TInstance)base.sceneSlot;

    public new TProfile profileSlot => (TProfile)base.profileSlot;

    public sealed override void Setup(CityDistrictBehaviour district, CitySlotInstanceData place)
    {
        base.Setup(district, place);
        Setup((TInstance)place);
    }

    protected virtual void Setup(TInstance place) { }
}
