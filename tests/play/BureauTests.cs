using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: makes feed in the mill, completes an order of the architecture bureau and opens one of its chests.</summary>
public sealed class BureauTests
{
    [Fact]
    public void PlayerMakesFeedAndGetsADecorationFromTheBureau()
    {
        using var farm = new PlayedFarm("bureau");
        var game = farm.Window;
        farm.RestartLater(0, "bureau.json");

        // At the start, a button covers the mill, so the camera moves first.
        game.Run(() => Farm.LookAt(Farm.Mill));
        game.Click(() => Farm.Mill);
        var wheat = game.Find(() => Screens.Part<ManufactureItemView>());
        farm.TakePicture("mill");
        game.Drag(wheat, game.Find(() => Screens.Part<ManufactureMachineView>()));
        game.WaitUntil(() => Farm.Mill.Mill.fill == 2);
        // On a slow computer, the game may miss a click, so the test clicks until the feed is ready.
        while (!game.Is(() => Screens.Parts<ManufactureReadyItemView>().Any(slot => slot.IsReady)))
        {
            game.Click(wheat);
            game.WaitForFrame();
        }
        farm.TakePicture("poured");
        game.Click(() => Screens.Parts<ManufactureReadyItemView>().FirstOrDefault(slot => slot.IsReady));
        game.WaitUntil(() => Farm.Mill.Mill.CountFreeSlots() == 4 && !DropSystem.Active);
        farm.ClosePanel();

        // The button on the signpost opens the order of the architecture bureau. The player buys the missing items.
        game.Click(() => Screens.Part<BureauOrderButton>());
        game.Click(() => Screens.Top is BureauOrderScreen desk ? desk.CompleteButton : null);
        game.Find(() => Screens.Top is NotEnoughResourcesPopup ? Screens.MainButton : null);
        farm.TakePicture("missing");
        game.Click(() => Screens.Top is NotEnoughResourcesPopup ? Screens.MainButton : null);
        game.WaitUntil(() => ArchitectureBureau.InstanceReadonly.completed == 1 && Screens.Top is BureauOrderScreen { Locked: false });
        farm.TakePicture("desk");
        farm.ClosePanel();

        game.Click(() => Town.Bureau);
        game.Click(() => Screens.Part<BureauItemView>()?.BuyChestButton);
        game.WaitUntil(() => Screens.Top is ArchitectureBureauAwardScreen);
        farm.TakePicture("case");
        farm.Tap(60, 500);
        game.WaitUntil(() => !DropSystem.Active);
        farm.TakePicture("plan");
        // Clicks only while the award screen is open. Otherwise a click would hit the town behind it.
        while (!game.Is(() => Screens.Top is MainScreen))
            if (game.Is(() => Screens.Top is ArchitectureBureauAwardScreen))
                game.Click((60, 500));
        game.WaitUntil(() => Screens.IsIdle);
        farm.TakePicture("decoration");
        Assert.Equal("0", game.Ask(() => Inventory.InstanceReadonly.Count(ArchitectureBureauData.Instance.silverCompass)));
    }
}
