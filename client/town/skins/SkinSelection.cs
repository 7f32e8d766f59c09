using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The skins that the player has selected for a building but not saved. Each part of the building has a skin group with an index.</summary>
sealed class SkinSelection(CitySlotBehaviour slot)
{
    /// <summary>The selected skins that differ from the saved ones, by the index of their group. Null means no skin.</summary>
    readonly Dictionary<int, CitySlotSkinData?> _changes = [];

    /// <summary>The changes that can be saved. Skins of the current season can also be selected before the player has them.</summary>
    public IEnumerable<PlayerCity.SetSlotSkin.SkinGroup> Savable => _changes
        .Where(change => change.Value == null || CitySlotBehaviour.IsOwned(change.Value))
        .Select(change => new PlayerCity.SetSlotSkin.SkinGroup { index = change.Key, skin = change.Value });

    /// <summary>The selected skin of a group, or the saved one if the player hasn't selected another.</summary>
    public CitySlotSkinData? this[int group] => _changes.TryGetValue(group, out var skin) ? skin : slot.profileSlot.GetSkinData(group);

    public void Choose(int group, CitySlotSkinData? skin)
    {
        if (skin == slot.profileSlot.GetSkinData(group))
            _changes.Remove(group);
        else
            _changes[group] = skin;
    }
}
