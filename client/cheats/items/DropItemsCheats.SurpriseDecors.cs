using Corvane.Town;
using Corvane.World;
using Rarity = Corvane.CitySurpriseDecorSlotData.Rarity;

namespace Cheats.Widgets;

// Builds the decorations of the town that players otherwise win in chests of the architecture bureau.
public sealed partial class DropItemsCheats
{
    static Color GetColor(Rarity rarity) => rarity switch
    {
        Rarity.Rare => new(.4f, 1, .4f, 1),
        Rarity.Unique => new(.5f, .6f, 1, 1),
        Rarity.Gorgeous => new(1, .4f, 1, 1),
        _ => Color.White,
    };

    /// <summary>Draws a button that builds a decoration, or says why that isn't possible.</summary>
    void DrawSurpriseDecor(DebugGui gui, CitySurpriseDecorSlotData decor)
    {
        // Empty as long as the district is locked, because the profile doesn't contain its lots yet.
        PlayerCitySlot[] lots = [.. PlayerCity.InstanceReadonly.slots.GetAllByData(decor).Select(entry => entry.slot)];
        if (!CityData.Instance.IsOnScene(decor))
            gui.Text("No slot");
        else if (!lots.Any(lot => lot.GetRequirement() == null))
            gui.Text("Locked", GetColor(decor.rarity));
        else if (lots.Any(lot => lot.IsBuilt))
            gui.Text("Built", GetColor(decor.rarity));
        else if (CheatButton(gui, "Build"))
            BuildSurpriseDecor(decor).Forget();
    }

    /// <summary>Builds a decoration, and moves the camera to it. Throws if the town isn't loaded, but the decoration is built anyway.</summary>
    static async Task BuildSurpriseDecor(CitySurpriseDecorSlotData decor)
    {
        await new Cheat.BuildSurpriseDecor { decorData = decor };
        if (GameScenePlayerCity.Get()?.GetSlot(decor.itemId) is not SurpriseDecorBehaviour lot)
            // The town isn't loaded, for example on an expedition. The message doesn't say so, because its wording is fixed.
            throw new InvalidOperationException("Something went wrong in RootCheats :(");
        await lot.UpdateFromProfile();
        await WorldController.Instance!.CameraController.MoveCameraTo(lot.Object.WorldPosition);
    }
}
