using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The signs on the <see cref="SkinScreen"/>. Each stands at a part of the building that has its own skins, and selects this part.</summary>
/// <param name="select">Called with the index of the part's skin group.</param>
sealed class SkinSigns(Action<int> select) : UIComponent
{
    public bool IsEmpty => Object.Children.Count == 0;

    public void Clear() => Object.DestroyChildren();

    public void Show(CitySlotBehaviour slot, int selectedGroup)
    {
        Clear();
        foreach (int group in SkinChoice.GetGroups(slot))
            if (group != selectedGroup && FindPosition(slot, group) is { } position)
                this.Add(new SkinGroupTooltip(group, position, Rect, () => select(group)));
    }

    /// <summary>Returns a function for the position of a part in the world, because the part can move. Null if it isn't visible.</summary>
    static Func<Vector3>? FindPosition(CitySlotBehaviour slot, int group)
    {
        if (group == slot.slotData.OwnSkinGroup)
            return () => slot.Object.WorldPosition + slot.ui.CenterOffset;
        return Array.Find(slot.SkinGroupViews, part => part.GroupIndex == group) is { HasSign: true } part ? () => part.tooltipPivot : null;
    }
}
