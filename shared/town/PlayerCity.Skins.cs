namespace Corvane.Modules;

// Tells where skins are applied. SetSlotSkin applies them.
public sealed partial class PlayerCity
{
    /// <summary>Returns whether the skin is applied anywhere in the town.</summary>
    public bool HasSkin(CitySlotSkinData skin) => slots.Values.Any(slot => HasSkin(slot, skin));

    /// <summary>Returns whether the skin is applied to what is built on the lot.</summary>
    public bool HasSkin(CitySlotInstanceData lot, CitySlotSkinData skin) => HasSkin(slots[lot.sceneId], skin);

    /// <inheritdoc cref="HasSkin(CitySlotInstanceData, CitySlotSkinData)"/>
    public bool HasSkin(PlayerCitySlot? slot, CitySlotSkinData skin) => slot is { CanWearSkins: true } && slot.skins.Contains(skin.itemId);
}
