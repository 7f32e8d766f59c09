using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Town;
using Corvane.World;

namespace Cheats.Widgets;

// Builds the decorations from the architecture bureau's chests in the town, and other decorations on the farm.
public sealed partial class DropItemsCheats
{
    /// <summary>The colours for common, rare, unique and gorgeous decorations of the town.</summary>
    static readonly Color[] RarityColors = [Color.White, new(.4f, 1, .4f, 1), new(.5f, .6f, 1, 1), new(1, .4f, 1, 1)];

    /// <summary>Draws a button that builds a decoration in the town, or says why that isn't possible.</summary>
    void DrawSurpriseDecor(DebugGui gui, CitySurpriseDecorSlotData decor)
    {
        var lots = PlayerCity.InstanceReadonly.slots.GetAllByData(decor).Select(entry => entry.slot);
        var color = RarityColors[(int)decor.rarity];
        if (!CityData.Instance.IsOnScene(decor))
            gui.Text("No slot");
        else if (lots.All(lot => lot.GetRequirement() != null))
            gui.Text("Locked", color);
        else if (lots.Any(lot => lot.IsBuilt))
            gui.Text("Built", color);
        else if (CheatButton(gui, "Build"))
            BuildSurpriseDecor(decor).Forget();
    }

    /// <summary>Builds a decoration, and moves the camera to it. Throws if the town isn't loaded, but the decoration is built anyway.</summary>
    static async Task BuildSurpriseDecor(CitySurpriseDecorSlotData decor)
    {
        await new Cheat.BuildSurpriseDecor { decorData = decor };
        if (GameScenePlayerCity.Get()?.GetSlot(decor.itemId) is not SurpriseDecorBehaviour lot)
            throw new InvalidOperationException("Something went wrong in RootCheats :(");
        await lot.UpdateFromProfile();
        await WorldController.Instance!.CameraController.MoveCameraTo(lot.Object.WorldPosition);
    }

    /// <summary>Gives the player a decoration for the farm, and lets the player place it at once.</summary>
    static async Task SpawnFarmDecor(DecorData decor)
    {
        await new Cheat.Award { values = [ItemStack.FarmDecor(decor, 1)] };
        await ScreenController.LeaveFor(() =>
            ShopData.Instance.GetItem(decor)!.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }
}
