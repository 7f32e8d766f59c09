using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Lets the player open a chest. Then shows the new decoration, if the town is loaded, or gives the compensation for a duplicate.</summary>
/// <param name="bureau">The bureau's screen if the chest was bought there, otherwise null.</param>
sealed class DecorChestOpening(ArchitectureBureauAwardScreen.Data contents, ArchitectureBureauScreen? bureau)
{
    /// <summary>Completes when the player has closed the chest's screen.</summary>
    public async Task Run()
    {
        // The items come with a new decoration, or compensate for a duplicate. The counters leave them out until the player has seen them.
        var items = contents.rewardFakeStack.items;
        using (contents.rewardFakeStack)
            await ScreenController.Screen<ArchitectureBureauAwardScreen>().Show(contents).WaitForClose();
        if (contents.duplicate)
            DropCompensation(items);
        else if (GameScenePlayerCity.Get()?.GetSlot(contents.decorData.itemId) is SurpriseDecorBehaviour decoration)
            // Hides the items from the counters again, until they fly from the decoration.
            decoration.ShowUpgrade(new FakeStack(items).Fly()).Forget();
    }

    void DropCompensation(ItemStack[] items)
    {
        if (bureau != null)
            DropSystem.Drop(items, bureau.Rect.ScreenAt(.5f, .5f), bureau);
        else
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }
}
