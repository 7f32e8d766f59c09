using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: makes feed in the mill, completes an order of the architecture bureau and opens one of its chests.</summary>
public sealed class BureauTests : IDisposable
{
    /// <summary>The points towards the next portion of feed that the mill counts for one wheat.</summary>
    const int PointsForWheat = 2;

    /// <summary>The number of portions for which the mill has space.</summary>
    const int MillSlots = 4;

    readonly PlayedFarm _farm = new("bureau");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerMakesFeedAndGetsADecorationFromTheBureau()
    {
        // The player is at level 30. The bureau is built, and the player has exactly the silver compasses that its first chest costs.
        _farm.RestartLater(minutes: 0, "bureau.json");
        MakeFeed();
        CompleteOrder();
        BuyChest();
        OpenChest();
        Assert.Equal(0, Game.AskNumber(() => Inventory.InstanceReadonly.Count(ArchitectureBureauData.Instance.silverCompass)));
    }

    public void Dispose() => _farm.Dispose();

    void MakeFeed()
    {
        // At the start, a button covers the mill, so the camera moves first.
        Game.Run(() => Farm.LookAt(Farm.Mill));
        Game.Click(() => Farm.Mill);
        var wheat = Game.Find(() => Screens.Part<ManufactureItemView>());
        _farm.TakePicture("mill");
        Game.Drag(wheat, Game.Find(() => Screens.Part<ManufactureMachineView>()));
        Game.WaitUntil(() => Farm.Mill.Mill.fill == PointsForWheat);
        // On a slow computer, the game may miss a click, so the test clicks until the feed is ready.
        while (!Game.Is(() => Screens.Parts<ManufactureReadyItemView>().Any(slot => slot.IsReady)))
        {
            Game.Click(wheat);
            Game.WaitForFrame();
        }
        _farm.TakePicture("poured");
        Game.Click(() => Screens.Parts<ManufactureReadyItemView>().FirstOrDefault(slot => slot.IsReady));
        Game.WaitUntil(() => Farm.Mill.Mill.CountFreeSlots() == MillSlots && !DropSystem.Active);
        _farm.ClosePanel();
    }

    /// <summary>Opens the bureau's order with the button on the signpost, and buys the missing items.</summary>
    void CompleteOrder()
    {
        Game.Click(() => Screens.Part<BureauOrderButton>());
        Game.Click(() => Screens.Top is BureauOrderScreen desk ? desk.CompleteButton : null);
        Game.Find(() => Screens.Top is NotEnoughResourcesPopup ? Screens.MainButton : null);
        _farm.TakePicture("missing");
        Game.Click(() => Screens.Top is NotEnoughResourcesPopup ? Screens.MainButton : null);
        Game.WaitUntil(() => ArchitectureBureau.InstanceReadonly.completed == 1 && Screens.Top is BureauOrderScreen { Locked: false });
        _farm.TakePicture("desk");
        _farm.ClosePanel();
    }

    void BuyChest()
    {
        Game.Click(() => Town.Bureau);
        Game.Click(() => Screens.Part<BureauItemView>()?.BuyChestButton);
        Game.WaitUntil(() => Screens.Top is ArchitectureBureauAwardScreen);
        _farm.TakePicture("case");
    }

    /// <summary>Opens the chest, and closes the screen that shows the decoration.</summary>
    void OpenChest()
    {
        _farm.ClickAnywhere();
        Game.WaitUntil(() => !DropSystem.Active);
        _farm.TakePicture("plan");
        // Clicks only while the award screen is open. Otherwise a click would hit the town behind it.
        while (!Game.Is(() => Screens.Top is MainScreen))
            if (Game.Is(() => Screens.Top is ArchitectureBureauAwardScreen))
                Game.Click(PlayedFarm.Anywhere);
        Game.WaitUntil(() => Screens.IsIdle);
        _farm.TakePicture("decoration");
    }
}
