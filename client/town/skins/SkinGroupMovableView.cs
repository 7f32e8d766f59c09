using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Applies a skin to a vehicle that belongs to a building but drives through the streets, such as the delivery scooter.</summary>
public sealed class SkinGroupMovableView : SkinGroupView
{
    public override bool HasSign => Vehicle != null;

    public override Vector3 tooltipPivot => Vehicle is { } vehicle ? vehicle.Object.WorldPosition + new Vector3(0, vehicle.Bounds.Max.Y, 0) : base.tooltipPivot;

    MovableEntityBehaviour? Vehicle => SkinGroup?.movableObject is { } vehicle ? GameSceneMovables.Get(Slot.Scene)?.GetEntity(vehicle) : null;

    /// <summary>Ends a running delivery, so that the scooter is at home while the player chooses its skin.</summary>
    public override void OnSkinScreenOpen()
    {
        if (Vehicle is VespaBehaviour)
            GameSceneDelivery.Get(Slot.Scene)?.ForceCompleteDelivery();
    }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        if (SkinGroup?.movableObject is not { } vehicle || GameScenePlayerCity.Get(Slot.Scene) is not { } city)
            return false;
        var movables = await GameSceneMovables.GetAsync(city, Slot.Scene);
        if (movables == null)
            return false;
        await movables.RegisterEntityView(vehicle, reference);
        return true;
    }

    public override void SetOutline(bool shown) => Vehicle?.SetOutline(shown);

    protected override void OnDestroy()
    {
        if (SkinGroup?.movableObject is { } vehicle)
            GameSceneMovables.Get(Slot.Scene)?.UnregisterEntityView(vehicle);
    }
}
