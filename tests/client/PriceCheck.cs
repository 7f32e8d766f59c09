using System.Globalization;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Checks that a click on a button with a price in coins or diamonds takes or gives exactly this price. Otherwise logs an error, so the test fails.</summary>
/// <remarks>A click may also change nothing, for example if the game asks a question first. So only the wallet's first change after a click is checked.</remarks>
sealed class PriceCheck : Component, ILateUpdate
{
    readonly List<SceneObject> _found = [];

    /// <summary>The pressed button with a price. Null if something else was pressed, or if the price is already checked.</summary>
    BlockButton? _button;

    bool _isClicked, _isInCash;
    int _price, _cash, _money;
    string _text = "";
    Profile? _player;

    protected override void OnCreate()
    {
        App.Pointers.Pressed.Follow(Remember);
        App.Pointers.Clicked.Follow(clicked => _isClicked = clicked == _button?.Object);
    }

    public void LateUpdate()
    {
        // After a restart, the wallet can contain anything.
        if (_button == null || !_isClicked || _player != Profile.current)
            return;
        var (cash, money) = (Inventory.InstanceReadonly.cash - _cash, Inventory.InstanceReadonly.money - _money);
        if (cash == 0 && money == 0)
            return;
        _button = null;
        if (Math.Abs(_isInCash ? cash : money) != _price)
            Log.Error($"The button \"{_text}\" for {_price} {(_isInCash ? "diamonds" : "coins")} changed the wallet by {cash} diamonds and {money} coins.");
    }

    /// <summary>Remembers the price on the pressed button and the player's wallet, before the click can change them.</summary>
    void Remember(Vector2 point)
    {
        (_button, _isClicked, _player) = (null, false, Profile.current);
        App.Pointers.Find(point, _found);
        if (_player == null
            || _found.FirstOrDefault()?.GetAbove<BlockButton>() is not { Icon: "cash" or "money" } button
            || !int.TryParse(button.Price, NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out _price))
            return;
        (_button, _text, _isInCash) = (button, button.Text, button.Icon == "cash");
        (_cash, _money) = (Inventory.InstanceReadonly.cash, Inventory.InstanceReadonly.money);
    }
}
