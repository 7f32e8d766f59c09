using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to load the first ship, to speed up its journey, and to collect the materials that it brings.</summary>
public static class CargoportTutorial
{
    // The texts in their order. The names are also the keys of the translations.
    static readonly Lkey text_materials = "Building takes materials. The captain knows where they come from.";
    static readonly Lkey text_1 = "You're on time. The harbour is older than I am, but it still works.";
    static readonly Lkey text_2 = "The next town wants bread. It pays in planks. Click the harbour.";
    static readonly Lkey text_3 = "Load this crate. An empty ship carries only wind.";
    static readonly Lkey text_4 = "And this one.";
    static readonly Lkey text_5 = "Well packed. Hurry the ship home. The first time is free.";
    static readonly Lkey text_6 = "Sweep over the cargo to take it. Mind the splinters.";
    static readonly Lkey text_7 = "Neat work. Keep the ships moving. Towns are built of what they bring.";

    /// <summary>Whether the tutorial should start now. A click on the port then starts it instead of opening the port's screen.</summary>
    public static bool IsDue => TutorialSystem.IsDue(TutorialId.Cargoport);

    static CharacterData eric => GlobalConfigs.Instance.characters.eric;

    /// <summary>The first ship, which the player gets with the port. Don't keep the object, since the profile can replace it at any time.</summary>
    static CargoportShip Ship => Cargoport.InstanceReadonly.ships![0]!;

    static PortEntityBehaviour? Port => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>();

    public static async Task Start() => await TutorialSystem.Start(TutorialId.Cargoport, Steps);

    /// <summary>Starts the tutorial if the port is built. Called when the player lacks materials, which ships bring.</summary>
    public static void StartForMaterials()
    {
        if (IsDue && WorldController.Instance is { IsAtHome: true } && Port is { Interactable: true, isBuilt: true })
            Start().Forget();
    }

    static async Task Steps()
    {
        if (ScreenController.Instance.GetTopScreen<NeedResourcesPopup>() != null)
        {
            await 1f;
            await TutorialSteps.AnyTap().ShowText(text_materials, GlobalConfigs.Instance.characters.meylin);
        }
        // Any other screen, such as the bank, would cover the port too, and the player couldn't close it during the tutorial.
        await ScreenController.Instance.CloseAllScreens();
        if (Port is not { Interactable: true, isBuilt: true } port)
            throw new AbortTutorialException("No Port");
        await TutorialHelpers.MoveCameraTo(port);
        await TutorialSteps.AnyTap().ShowText(text_1, eric);
        var screen = await TutorialSteps.ForceOpen<CargoportScreen>(eric, [port], text_2, Pivot.center, "Tap Port");
        if (Ship.IsFinish || Ship.RequiredDone)
            throw new AbortTutorialException("Already done");

        var shipView = screen.Ships.First();
        await Load(screen, shipView);
        await TutorialHelpers.WaitForActivate(shipView.SpeedupButton);
        await TutorialSteps.Condition(() => Ship.IsFinish)
            .AllowUIObject(shipView.SpeedupButton, pivot: Pivot.middleRight)
            .ShowText(text_5, eric)
            .Track("Speedup ship");
        await Unload(screen, shipView);

        await TutorialSystem.CompleteTutorial(TutorialId.Cargoport);
        await TutorialSteps.Condition(() => !DropSystem.Active);
        await TutorialSteps.AnyTap().ShowText(text_7, eric);
    }

    /// <summary>Waits until the player has loaded all crates, either with the button in each crate's bubble or by dragging over the crates.</summary>
    static async Task Load(CargoportScreen screen, CargoportShipView shipView)
    {
        var bubble = screen.ToolTip;
        for (var text = text_3; !Ship.RequiredDone; text = text_4)
        {
            int index = Array.FindIndex(Ship.required, slot => !slot.done);
            if (!Inventory.InstanceReadonly.Enough(Ship.required[index].item))
                throw new AbortTutorialException($"Not enough items to load {Ship.required[index].item}");
            if (!bubble.Object.Active)
                await TutorialSteps.Condition(() => bubble.Object.Active || Ship.required[index].done)
                    .AllowUIObject(shipView.Required.ElementAt(index), pivot: Pivot.middleBottom)
                    .ShowText(text, eric)
                    .Track($"Open cargo {index + 1}");
            await TutorialSteps.Condition(() => !bubble.Object.Active)
                .AllowUIObject(bubble.LoadButton, pivot: Pivot.middleBottom)
                .ShowText(text, eric)
                .Track($"Load cargo {index + 1}");
            await TutorialSteps.Condition(() => !screen.IsLoading);
        }
    }

    /// <summary>Waits until the player has unloaded the ship, or until the barn is full.</summary>
    static async Task Unload(CargoportScreen screen, CargoportShipView shipView)
    {
        await TutorialSteps.Condition(() => shipView.Awards.Any());
        await TutorialSteps.Condition(() => !Ship.IsFinish || !HasRoom())
            .AllowUIObject(screen, addArrow: false).FilterUIEvents(TutorialSteps.OnlyDrags)
            .ShowText(text_6, eric).HideTextOnAction().AddHand(shipView.Awards.Select(award => award.Object))
            .Track("Collect award");

        static bool HasRoom() => Ship.award.Where(slot => !slot.done).All(slot => Inventory.InstanceReadonly.EnoughStorageLimit([slot.item]));
    }
}
