namespace Corvane.Town;

/// <summary>The base class for one kind of lot.</summary>
/// <typeparam name="TSlot">The class of what can be built on the lot.</typeparam>
/// <typeparam name="TInstance">The class of the lot's record.</typeparam>
/// <typeparam name="TProfile">The class that stores the lot's state in the player's profile.</typeparam>
public abstract class CitySlotBehaviour<TSlot, TInstance, TProfile> : CitySlotBehaviour
    where TSlot : CitySlotData
    where TInstance : CitySlotInstanceData
    where TProfile : PlayerCitySlot
{
    public new TSlot slotData => (TSlot)base.slotData;

    public new TInstance sceneSlot => (TInstance)base.sceneSlot;

    public new TProfile profileSlot => (TProfile)base.profileSlot;

    public sealed override void Setup(CityDistrictBehaviour district, CitySlotInstanceData lot)
    {
        base.Setup(district, lot);
        Setup((TInstance)lot);
    }

    protected virtual void Setup(TInstance lot) { }
}
