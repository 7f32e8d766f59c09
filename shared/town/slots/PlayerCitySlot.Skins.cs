using Corvane.Modules;

namespace Corvane;

// The skins of what is built on the lot. Each part of it that has a skin group, such as a ship of the port, can have one skin.
public partial class PlayerCitySlot
{
    /// <summary>Whether skins can be applied: something is built on the lot, and its district is unlocked.</summary>
    public bool CanWearSkins => IsBuilt && SceneData is { } lot && IsInOpenDistrict(lot);

    /// <summary>Whether the player can remove one of the current skins.</summary>
    public bool CanChangeSkin => GetCurrentSkins().Any(current => current.removable);

    /// <summary>Returns the current skin of a skin group, or null.</summary>
    public CitySlotSkinData? GetSkinData(int index) => GetSkinData(skins.At(index));

    public static CitySlotSkinData? GetSkinData(ItemId id) => GameData.Get<CitySlotSkinData>(id);

    public IEnumerable<CitySlotSkinData> GetCurrentSkins() => skins.Select(GetSkinData).OfType<CitySlotSkinData>();

    /// <summary>Applies a skin from the inventory. The previous skin returns to the inventory.</summary>
    /// <remarks>Doesn't check <see cref="CanWearSkins"/>.</remarks>
    /// <param name="newSkin">The new skin. Null only removes the current one.</param>
    /// <param name="index">The index of the skin group.</param>
    public void SetSkin(CitySlotSkinData? newSkin, int index)
    {
        if (index < 0 || index >= (data?.skinGroups.Length ?? 0))
            RequestBase.Fail($"Skin index {index} not supported by {data}");
        var info = new TransactionInfo(TransactionSource.CitySlotSetSkin, newSkin?.itemId ?? ItemId.None, (int)sceneId);
        if (newSkin != null)
        {
            if (!data!.skinGroups[index].skins.Any(offered => newSkin.Equals(offered)))
                RequestBase.Fail($"Skin {newSkin} not supported by {data}");
            Inventory.Instance.Spend(ItemStack.CitySlotSkin(newSkin, 1), info);
        }
        if (GetSkinData(index) is { } current)
        {
            // The exception also undoes the spending above.
            if (!current.removable)
                RequestBase.Fail($"Cannot set skin {newSkin}. Slot has unremovable skin {current}");
            Inventory.Instance.Award(ItemStack.CitySlotSkin(current, 1), info);
        }
        // The list has no entries yet for groups after the last one that was changed.
        while (skins.Count <= index)
            skins.Add(ItemId.None);
        skins[index] = newSkin?.itemId ?? ItemId.None;
        AnalyticsEvent.CitySetSkin(newSkin, sceneId).ServerTrack();
    }
}
