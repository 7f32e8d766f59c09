using Corvane.Gui.Shell;
using Corvane.Gui.Trade;

namespace Corvane.Trade;

// Opens chests that contain a decoration for the town, and maybe other items. DecorChestOpening shows the contents to the player.
public sealed partial class GameSceneBureau
{
    /// <summary>Opens a chest from the player's inventory. Does nothing if it isn't there or can't be opened yet.</summary>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    /// <summary>Opens a chest whose contents the player has just received, for example from an event. One of them is always a decoration.</summary>
    /// <returns>False if the player already had the decoration.</returns>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        // The player already owns the other items, but the counters leave them out until DecorChestOpening disposes the FakeStack.
        var hidden = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, decoration.IsDuplicateDecor, hidden), below: null);
    }

    /// <summary>Opens a chest whose contents are already hidden from the counters, such as one that the player has just bought in the bureau.</summary>
    /// <param name="below">The bureau's screen if the chest was bought there, otherwise null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        await new DecorChestOpening(data, below).Run();
        return !data.duplicate;
    }
}
