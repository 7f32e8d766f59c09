using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that use a factory and its panel.</summary>
public abstract class FactoryGameTests : FarmGameTests
{
    /// <summary>The open panel. All factories share it.</summary>
    private protected static FactoryScreen Panel => (FactoryScreen)Top;

    private protected static FactoryEntityBehaviour Bakery => FindBuilding<FactoryEntityBehaviour>("bakery");

    /// <summary>The number of breads in the barn.</summary>
    private protected static int BreadCount => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.bread);

    /// <summary>Restarts the game with a bakery, enough wheat, coins and diamonds for it, and opens its panel.</summary>
    /// <param name="change">A further change to the player's inventory, or null.</param>
    private protected void StartWithBakery(Action<Inventory>? change = null)
    {
        Build("bakery", new(8, 5));
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.AddCoins(2000);
            wallet.AddDiamonds(50);
            wallet.SetItems(20, "wheat");
            change?.Invoke(wallet);
        });
        OpenPanel<FactoryScreen>(Bakery);
    }

    /// <summary>Adds breads to the queue of the bakery, whose panel must be open.</summary>
    private protected void Bake(int count)
    {
        for (int i = 0; i < count; i++)
            App.Click(Panel.MakeButton.Rect);
    }

    /// <summary>Returns the number of products that the bakery is making or will make.</summary>
    private protected static int CountQueuedBreads() => Bakery.Recipes!.queue.Count(entry => entry != null);

    /// <summary>Clicks the slot for sale at the end of the queue in the open panel, and waits until the button with its price is visible.</summary>
    private protected void ShowPriceOfNextSlot()
    {
        App.Click(Panel.Queue.Last().Rect);
        App.Advance(.5f);
    }

    /// <summary>Buys one more slot for the queue in the open panel.</summary>
    private protected void BuySlot()
    {
        ShowPriceOfNextSlot();
        App.Click(Panel.BuyTooltip.BuyButton.Rect);
        App.Advance(1.5f);
    }
}
