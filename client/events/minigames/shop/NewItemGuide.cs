using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>Leads the player from a shop to a purchased item that can be used at once.</summary>
static class NewItemGuide
{
    /// <summary>Closes all screens after the purchase of a decoration or a skin, then says where to find the decoration.</summary>
    public static async Task LeadTo(ItemStack item)
    {
        if (item.stackType is not (StackType.FarmDecor or StackType.CitySlotSkin))
            return;
        // The player sees the shop for a moment before it closes.
        await .5f;
        await ScreenController.LeaveFor(() =>
        {
            if (item.stackType == StackType.FarmDecor)
                UserGlobal.ShowDecorWarningTooltip(item.decorData);
            return Task.CompletedTask;
        });
    }
}
