using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

// Opens the chests of the bureau, which contain decorations for the town.
public sealed partial class GameSceneBureau
{
    /// <summary>Lets the player open a chest that wasn't bought in the bureau, such as one from an event.</summary>
    /// <param name="awards">The contents of the chest. They must include a decoration.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static Task<bool> OpenSurpriseDecorChest(SurpriseDecorChest chest, IReadOnlyCollection<ItemStack> awards)
    {
        var decoration = awards.First(award => award.stackType == StackType.SurpriseDecorSlot);
        var rewards = new FakeStack([.. awards.Where(award => award.stackType != StackType.SurpriseDecorSlot)]).Fly();
        // The server gives decorations that the player already has an index other than 0.
        bool isDuplicate = decoration.index != 0;
        return OpenSurpriseDecorChest(new(chest, decoration.surpriseDecor, isDuplicate, rewards), below: null);
    }

    /// <summary>Lets the player open a chest, then shows the new decoration in the town. If the player already has it, gives a compensation instead.</summary>
    /// <param name="below">The screen in which the chest was bought, or null.</param>
    /// <returns>False if the player already had the decoration.</returns>
    public static async Task<bool> OpenSurpriseDecorChest(ArchitectureBureauAwardScreen.Data data, ArchitectureBureauScreen? below)
    {
        // Until the end of this block, the counters don't include the rewards. ShowInTown extends this for a new decoration.
        using (data.rewardFakeStack)
        {
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(data).WaitForClose();
            if (!data.duplicate)
            {
                ShowInTown(data);
                return true;
            }
        }
        DropCompensation(data.rewardFakeStack.items, below);
        return false;
    }

    /// <summary>Opens a chest that the player has received earlier.</summary>
    /// <remarks>Does nothing if that isn't possible yet, for example because the town has no space for a decoration.</remarks>
    public static async Task OpenPendingSurpriseDecorChest(SurpriseDecorChest? chest)
    {
        if (chest == null || Inventory.InstanceReadonly.ChestsToOpen.FirstOrDefault(pending => chest.Equals(pending.chest)) is not { } waiting)
            return;
        var response = await new Inventory.OpenChestRequest { chestData = waiting };
        await OpenSurpriseDecorChest(chest, [.. response.rewards ?? []]);
    }

    static void ShowInTown(ArchitectureBureauAwardScreen.Data data)
    {
        // With the second FakeStack, the counters don't include the rewards until the player has seen the decoration.
        if (GameScenePlayerCity.Get()?.GetSlot(data.decorData.itemId) is SurpriseDecorBehaviour decoration)
            decoration.ShowUpgrade(new FakeStack(data.rewardFakeStack.items).Fly()).Forget();
    }

    static void DropCompensation(ItemStack[] items, ArchitectureBureauScreen? screen)
    {
        if (screen != null)
            DropSystem.Drop(items, screen.Rect.ScreenAt(.5f, .5f), screen);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }
}
