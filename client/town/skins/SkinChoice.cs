using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Finds the skins that the player can choose for a building. Each skin group contains the skins for one part of it, or for all of it.</summary>
static class SkinChoice
{
    /// <summary>Returns the indices of the skin groups with a choice. A group whose current skin can't be removed has none.</summary>
    public static IEnumerable<int> GetGroups(CitySlotBehaviour slot) =>
        Enumerable.Range(0, slot.slotData.skinGroups.Length).Where(group => GetAvailableSkins(slot, group).Count() > 1);

    /// <summary>Returns the skins to choose from: no skin, the player's own skins, and locked ones, which the current season awards.</summary>
    /// <remarks>If the saved skin can't be removed, returns only that skin.</remarks>
    public static IEnumerable<SkinViewData> GetAvailableSkins(CitySlotBehaviour slot, int group)
    {
        var worn = slot.profileSlot.GetSkinData(group);
        if (worn is { removable: false })
            return [new(worn)];
        var skins = slot.slotData.skinGroups[group].skins;
        // The skin that the building has isn't in the player's inventory.
        var owned = Array.FindAll(skins, skin => skin == worn || CitySlotBehaviour.IsOwned(skin));
        var locked = from skin in skins.Except(owned)
                     let award = FindSeasonAward(skin)
                     where award != null
                     select new SkinViewData(skin, award);
        // Without a skin, the whole building has its usual name.
        LString usualName = group == slot.slotData.OwnSkinGroup ? slot.slotData.caption : SkinScreen.UsualLook;
        var unskinned = new SkinViewData(SkinData: null, slot.GetUnskinnedView(group), usualName);
        // New skins are added to the end of the group, so the reverse order shows the newest ones first.
        return [unskinned, .. owned.Reverse().Select(skin => new SkinViewData(skin)), .. locked];
    }

    /// <summary>Returns the award of the current season that contains the skin. Null if there is none, or if the player has already received it.</summary>
    static SeasonPassProgress.SearchAwardData? FindSeasonAward(CitySlotSkinData skin) =>
        SeasonPass.InstanceReadonly.progress?.GetNotReceivedAwardsByType(StackType.CitySlotSkin).FirstOrDefault(award => award.stack.citySlotSkin == skin);
}
