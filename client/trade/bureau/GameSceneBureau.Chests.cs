using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

// Opens the chests of the bureau. Each contains a decoration for the town, and maybe other items, which finally fly to their counters.
public sealed partial class GameSceneBureau
{
    /// <summary>Opens a chest that waits in the player's inventory.</summary>
    /// <remarks>Does nothing if that isn't possible yet, for example because the town has no space for a decoration.</remarks>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    /// <summary>Opens a chest that wasn't bought in the bureau, such as one from an event. The player must already have received its contents.</summary>
    /// <param name="awards">The contents of the chest. They must include a decoration.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var others = HideFromCounters([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]);
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, decoration.IsDuplicateDecor, others), below: null);
    }

    /// <summary>Lets the player open a chest, then shows the new decoration in the town. If the player already has it, gives a compensation instead.</summary>
    /// <param name="data">The contents of the chest. This method disposes its FakeStack, which hides the items from the counters until then.</param>
    /// <param name="below">The bureau's screen if the chest was bought there, otherwise null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        ItemStack[] items = data.rewardFakeStack.items;
        using (data.rewardFakeStack)
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
        if (data.duplicate)
            DropCompensation(items, below);
        else if (GameScenePlayerCity.Get()?.GetSlot(data.decorData.itemId) is SurpriseDecorBehaviour decoration)
            // Takes the player to the decoration, from which the items then fly. Until then, counters must continue to leave them out.
            decoration.ShowUpgrade(HideFromCounters(items)).Forget();
        return !data.duplicate;
    }

    /// <summary>Makes counters leave out items that the player already owns, until the result is disposed.</summary>
    static FakeStack HideFromCounters(ItemStack[] items) => new FakeStack(items).Fly();

    /// <summary>Lets the compensation fly to its counters, from the middle of the screen or, without a screen, of the town.</summary>
    static void DropCompensation(ItemStack[] items, ArchitectureBureauScreen? screen)
    {
        if (screen != null)
            DropSystem.Drop(items, screen.Rect.ScreenAt(.5f, .5f), screen);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }
}
