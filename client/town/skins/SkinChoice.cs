using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Finds the skins that the player can choose for a building. Each skin group contains the skins for one part of it, or for all of it.</summary>
static class SkinChoice
{
    /// <summary>Returns the indices of the skin groups with at least two skins to choose from.</summary>
    public static IEnumerable<int> GetGroups(CitySlotBehaviour slot) =>
        Enumerable.Range(0, slot.slotData.skinGroups.Length).Where(group => GetAvailableSkins(slot, group).Skip(1).Any());

    /// <summary>Returns the skins to choose from: no skin, the player's own skins, and those that the current season awards.</summary>
    /// <remarks>If the saved skin can't be removed, returns only that skin.</remarks>
    public static IEnumerable<SkinViewData> GetAvailableSkins(CitySlotBehaviour slot, int group)
    {
        var worn = slot.profileSlot.GetSkinData(group);
        if (worn is { removable: false })
            return [new(worn, worn.view, worn.caption)];
        var skins = slot.slotData.skinGroups[group].skins;
        var owned = skins.Where(skin => skin == worn || CitySlotBehaviour.IsOwned(skin)).ToArray();
        var season = SeasonPass.InstanceReadonly.progress?.GetNotReceivedAwardsByType(StackType.CitySlotSkin).ToArray() ?? [];
        return
        [
            new(null, slot.GetUnskinnedView(group), group == slot.slotData.OwnSkinGroup ? slot.slotData.caption : SkinScreen.UsualLook),
            .. owned.Reverse().Select(skin => new SkinViewData(skin, skin.view, skin.caption)),
            .. from skin in skins.Except(owned)
               let award = Array.Find(season, award => award.stack.citySlotSkin == skin)
               where award != null
               select new SkinViewData(skin, skin.view, skin.caption, award),
        ];
    }
}
