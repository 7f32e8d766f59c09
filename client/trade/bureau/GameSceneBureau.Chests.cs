using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

// Opens the chests of the bureau. Each contains a decoration for the town, and maybe other items, which the player already owns at this time.
// Counters leave these items out until they have flown there. So each step has its own FakeStack: the chest's screen, the way to the town, and the flight.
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

    /// <summary>Shows a chest that wasn't bought in the bureau, such as one from an event. The player must have received its contents.</summary>
    /// <param name="awards">The contents of the chest. They must include a decoration.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var others = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, decoration.IsDuplicateDecor, others), below: null);
    }

    /// <summary>Lets the player open a chest, then shows the new decoration in the town. If the player already has it, gives a compensation instead.</summary>
    /// <param name="below">The screen in which the chest was bought, or null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        using (data.rewardFakeStack)
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
        ItemStack[] items = data.rewardFakeStack.items;
        if (data.duplicate)
            DropCompensation(items, below);
        else if (GameScenePlayerCity.Get()?.GetSlot(data.decorData.itemId) is SurpriseDecorBehaviour decoration)
            // Takes the player to the decoration, from which the items then fly.
            decoration.ShowUpgrade(new FakeStack(items).Fly()).Forget();
        return !data.duplicate;
    }

    /// <summary>Lets the compensation fly to its counters, from the middle of the screen or, without a screen, of the town.</summary>
    static void DropCompensation(ItemStack[] items, ArchitectureBureauScreen? screen)
    {
        if (screen != null)
            DropSystem.Drop(items, screen.Rect.ScreenAt(.5f, .5f), screen);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }
}
