using System.Runtime.CompilerServices;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays what players often do: they sow wheat, deliver orders, move objects and pay with real money.</summary>
static class FarmSteps
{
    /// <summary>Opens the panel of a field and drags wheat from it over all fields.</summary>
    public static void SowWheat(this PlayedFarm farm)
    {
        var game = farm.Window;
        game.Click(() => Farm.Fields.First());
        var wheat = game.Find(() => Screens.Part<ProductionItemView>());
        farm.TakePicture("seeds");
        game.Drag([wheat, .. game.Find(() => Farm.Fields)]);
        game.WaitUntil(() => Farm.Fields.All(field => !field.Recipes!.IsEmpty) && Screens.IsIdle);
        farm.TakePicture("sown");
    }

    /// <summary>Completes all orders for which the player has the items. Stops when the player reaches a new level.</summary>
    public static void Deliver(this PlayedFarm farm)
    {
        var game = farm.Window;
        while (game.Is(() => Screens.Top is not LevelUpScreen && Orderboard.InstanceReadonly.hasReadyOrder))
        {
            farm.ShowOrderBoard();
            game.Click(() => Town.OrderBoard);
            game.Click(() => Screens.ReadyOrder);
            farm.TakePicture("orders");
            game.Click(() => Screens.DeliverButton);
            farm.TakePicture("delivered");
            game.WaitUntil(() => IsDeliveryOver);
        }
    }

    /// <summary>Waits for the screen that opens automatically on a new level, and takes the gift.</summary>
    public static void CollectLevelReward(this PlayedFarm farm)
    {
        var game = farm.Window;
        game.Find(() => Screens.Top is LevelUpScreen ? Screens.MainButton : null);
        farm.TakePicture("level");
        // The first click opens the gift. The same button then closes the screen.
        game.Click(() => Screens.MainButton);
        game.Find(() => Screens.MainButton);
        farm.TakePicture("gift");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Screens.IsIdle);
        farm.TakePicture("gift-taken");
    }

    /// <summary>Buys something for real money, and closes the screen that shows the bought items.</summary>
    /// <param name="button">Finds the button with the price.</param>
    public static void Buy(this PlayedFarm farm, Func<Component?> button, [CallerArgumentExpression(nameof(button))] string? text = null)
    {
        farm.Window.Click(button, text);
        farm.Window.Click(() => Screens.PayButton);
        farm.Window.WaitUntil(() => Screens.Top is SuccessBuyScreen);
        farm.TakePicture("bought");
        farm.ClickAnywhere();
    }

    /// <summary>Picks up an object on the farm with a long press, and drops it at another position. The buttons for editing then stay open.</summary>
    public static void MoveObject(this PlayedFarm farm, (int X, int Y) from, (int X, int Y) to)
    {
        farm.Window.Press(from);
        farm.Window.WaitUntil(() => MainScreen.Instance!.EditTool.Entity != null);
        farm.Window.ReleaseAt(to);
    }

    /// <summary>Scrolls the farm by dragging the land.</summary>
    /// <param name="from">The position at which the drag begins.</param>
    /// <param name="down">The distance in pixels, in addition to a first short movement. Negative to drag up.</param>
    public static void DragLand(this PlayedFarm farm, (int X, int Y) from, int down)
    {
        const int firstMovement = 10;
        int begin = from.Y + firstMovement * Math.Sign(down);
        farm.Window.Drag(from, (from.X, begin), (from.X, begin + down));
    }

    /// <summary>Drags the land down if the order board is too close to the top of the window. The camera may have moved when a panel opened.</summary>
    static void ShowOrderBoard(this PlayedFarm farm)
    {
        const int leastY = 150;
        // Near the middle of the window, where no buttons cover the land.
        var nearMiddle = (700, 300);
        int y = farm.Window.Find(() => Town.OrderBoard).Y;
        if (y < leastY)
            farm.DragLand(nearMiddle, leastY - y);
    }

    /// <summary>Whether the player can go on after a delivery: on the main screen, or on one that has opened automatically.</summary>
    static bool IsDeliveryOver
    {
        get
        {
            // The level-up screen opens shortly after the rewards have reached their counters.
            bool staysOnMainScreen = Screens.IsIdle && !Inventory.InstanceReadonly.AvailableLevelUp;
            // While a screen is opening or closing, Top is null.
            bool hasNewScreen = Screens.Top is not (null or OrderBoardScreen or MainScreen);
            return staysOnMainScreen || hasNewScreen;
        }
    }
}
