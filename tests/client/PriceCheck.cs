using System.Globalization;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Checks that a click on a button with a price in coins or diamonds takes or gives exactly this price.</summary>
/// <remarks>
/// <para>A wrong change is logged as an error, so the test fails. <see cref="StartedGame"/> adds this component to each game.</para>
/// <para>A click may also change nothing, for example if the game asks a question first. So only the wallet's first change after a click is checked.</para>
/// </remarks>
sealed class PriceCheck : Component, ILateUpdate
{
    readonly List<SceneObject> _found = [];

    /// <summary>The last press on a button with a price. Null if something else was pressed since then, or if the price is already checked.</summary>
    PricedPress? _press;

    /// <summary>Whether the press has become a click on the same button.</summary>
    bool _isClicked;

    static Inventory Wallet => Inventory.InstanceReadonly;

    protected override void OnCreate()
    {
        App.Pointers.Pressed.Follow(point =>
        {
            _press = FindPricedButton(point);
            _isClicked = false;
        });
        App.Pointers.Clicked.Follow(clicked => _isClicked = clicked == _press?.Button.Object);
    }

    public void LateUpdate()
    {
        // After a restart, the wallet can contain anything.
        if (_press is not { } press || !_isClicked || press.Player != Profile.current)
            return;
        int cash = Wallet.cash - press.Cash, money = Wallet.money - press.Money;
        if (cash == 0 && money == 0)
            return;
        _press = null;
        // The price can also be what the player gets, for example for goods. An award may change the other currency at the same time.
        if (Math.Abs(press.IsInCash ? cash : money) != press.Price)
            Log.Error($"The button \"{press.Text}\" for {press.Price} {(press.IsInCash ? "diamonds" : "coins")} "
                + $"changed the wallet by {cash} diamonds and {money} coins.");
    }

    /// <summary>Returns the button at a screen position and the present contents of the wallet. Null if there is no button with a price.</summary>
    PricedPress? FindPricedButton(Vector2 point)
    {
        App.Pointers.Find(point, _found);
        if (Profile.current is not { } player || _found.FirstOrDefault()?.GetAbove<BlockButton>() is not { Icon: "cash" or "money" } button)
            return null;
        return int.TryParse(button.Price, NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out int price)
            ? new(button, button.Text, price, IsInCash: button.Icon == "cash", player, Wallet.cash, Wallet.money)
            : null;
    }

    /// <summary>A press on a button with a price.</summary>
    /// <param name="Text">The text on the button at that time.</param>
    /// <param name="IsInCash">Whether the price is in diamonds. Otherwise, it is in coins.</param>
    /// <param name="Cash">The player's diamonds before the click could change them.</param>
    /// <param name="Money">The player's coins before the click could change them.</param>
    sealed record PricedPress(BlockButton Button, string Text, int Price, bool IsInCash, Profile Player, int Cash, int Money);
}
