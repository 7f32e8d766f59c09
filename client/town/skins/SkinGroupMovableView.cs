using Corvane.Streets;

namespace Corvane.Town;

/// <summary>A part of a building that drives around: its look goes to the vehicle.</summary>
public sealed class SkinGroupMovableView : SkinGroupView
{
    public override bool HasSign => SkinGroup?.movableObject != null;

    /// <summary>The scooter comes home at once.</summary>
    public override void OnSkinScreenOpen()
    {
        if (SkinGroup?.movableObject is { } vehicle && GameSceneMovables.Get(Slot.Scene)?.GetEntity(vehicle) is VespaBehaviour)
            GameSceneDelivery.Get(Slot.Scene)?.ForceCompleteDelivery();
    }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        if (SkinGroup?.movableObject is not { } vehicle || GameScenePlayerCity.Get(Slot.Scene) is not { } city || await GameSceneMovables.GetAsync(city, Slot.Scene) is not { } movables)
            return false;
        await movables.RegisterEntityView(vehicle, reference);
        return true;
    }

    protected override void OnDestroy()
    {
        if (SkinGroup?.movableObject is { } vehicle)
            GameSceneMovables.Get(Slot.Scene)?.UnregisterEntityView(vehicle);
    }
}
