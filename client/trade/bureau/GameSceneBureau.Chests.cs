using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

// Opens the chests of the bureau. Each contains a decoration for the town, and maybe other items.
public sealed partial class GameSceneBureau
{
    /// <summary>Opens a chest that the player has received earlier.</summary>
    /// <remarks>Does nothing if that isn't possible yet, for example because the town has no space for a decoration.</remarks>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    /// <summary>Lets the player open a chest that wasn't bought in the bureau, such as one from an event.</summary>
    /// <param name="awards">The contents of the chest. They must include a decoration.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var others = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        // The index of a decoration is 1 if the player already has it, otherwise 0.
        bool isDuplicate = decoration.index != 0;
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, isDuplicate, others), below: null);
    }

    /// <summary>Lets the player open a chest, then shows the new decoration in the town. If the player already has it, gives a compensation instead.</summary>
    /// <param name="below">The screen in which the chest was bought, or null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        // While the screen shows the chest, the counters don't include the items in it.
        using (data.rewardFakeStack)
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
        ItemStack[] items = data.rewardFakeStack.items;
        if (data.duplicate)
            DropCompensation(items, below);
        else
            ShowInTown(data.decorData, items);
        return !data.duplicate;
    }

    /// <summary>Takes the player to the new decoration, from which the other items of the chest then fly to their counters.</summary>
    static void ShowInTown(CitySurpriseDecorSlotData data, ItemStack[] items)
    {
        // The counters don't include the items until the player has arrived there.
        if (GameScenePlayerCity.Get()?.GetSlot(data.itemId) is SurpriseDecorBehaviour decoration)
            decoration.ShowUpgrade(new FakeStack(items).Fly()).Forget();
    }

    static void DropCompensation(ItemStack[] items, ArchitectureBureauScreen? screen)
    {
        if (screen != null)
            DropSystem.Drop(items, screen.Rect.ScreenAt(.5f, .5f), screen);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }
}
