using Corvane.Gui.Spending;
using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Buys things with real money, and receives them.</summary>
static class PurchaseSteps
{
    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>Clicks a button with a price in real money, confirms the purchase and collects what was bought.</summary>
    public static void Buy(this StartedGame game, UIRect button)
    {
        game.App.Click(button);
        game.App.Advance(.5f);
        game.App.AnswerStore(isConfirmed: true);
        game.TakePurchase();
    }

    /// <summary>Clicks a button of the store's message box, which asks whether the player wants to pay.</summary>
    public static void AnswerStore(this TestApp app, bool isConfirmed) =>
        app.Click(App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[isConfirmed ? 0 : 1].Rect);

    /// <summary>Closes the screen that shows a purchase, and waits until the purchased items have reached their counters.</summary>
    public static void TakePurchase(this StartedGame game)
    {
        game.App.Until(() => Top is SuccessBuyScreen);
        game.App.Advance(1);
        // A click anywhere closes the screen.
        game.App.Click(new Vector2(640, 100));
        game.App.Advance(6);
    }

    /// <summary>Opens the bank from the popup about missing currency, receives items there, and leaves the bank again.</summary>
    /// <param name="game">The running game.</param>
    /// <param name="stacks">What the player receives in the bank.</param>
    public static void VisitBank(this StartedGame game, params ItemStack[] stacks)
    {
        var app = game.App;
        app.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
        app.Advance(1);
        var bankButton = Top.Object.AllBelow<BlockButton>().ToArray().Single(button => button is { IsRunning: true, Object.IsLive: true });
        app.Click(bankButton.Rect);
        app.Until(() => Top is BankScreen { Locked: false });
        app.Await(new ChangeInventory { stacks = stacks }.WaitForServerApprove());
        app.Advance(1);
        app.Press(Key.Escape);
        app.Until(() => Top is not BankScreen && !ScreenController.Instance.IsBusy);
        app.Advance(1);
    }
}
