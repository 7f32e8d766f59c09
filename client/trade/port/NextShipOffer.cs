using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;
using Corvane.Story;

namespace Corvane.Gui.Trade;

/// <summary>The offer of one more ship at the port. Below a title, it has a button with the price, or a lock if the player can't buy the ship yet.</summary>
sealed class NextShipOffer : UIComponent
{
    readonly CargoportScreen _screen;
    readonly Label _lockText = Lettering.Outlined("", 32).Centred(), _levelRequired = Lettering.Plain("", 32, Palette.Mocha);

    /// <summary>The lock, with the required level if there is one.</summary>
    readonly Row _levelPanel =
        new() { Gap = 14, Align = new(.5f), Padding = new(0, 0, 0, 8), With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }] };

    /// <summary>Whether the last purchase since the screen was opened was successful. False if there was none.</summary>
    bool _shipBought;

    public NextShipOffer(CargoportScreen screen)
    {
        _screen = screen;
        BuyButton.Clicked = () => screen.PayOnce(BuyNextShip).Forget();
        _levelPanel.Add(Icons.Inline("lock", 72), _levelRequired);
        With = [new Column { Gap = 6, Align = new(.5f) }];
        Children = [_lockText, BuyButton.Sized(320, 96), _levelPanel.Sized(300, 96)];
    }

    public BlockButton BuyButton { get; } = new(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true };

    /// <summary>Whether a purchase is running. The screen shows the ship that appears meanwhile with an animation.</summary>
    public bool buyAnimation { get; private set; }

    /// <summary>Whether the screen has a place for the next ship.</summary>
    public bool HasShip => Port.CanHaveMore && (Port.CanBuy || !HidesLockedShip);

    /// <summary>True during and after a purchase. A ship that is still locked then stays hidden, because the others would have to move aside for it.</summary>
    bool HidesLockedShip => buyAnimation || _shipBought;

    static Cargoport Port => Cargoport.InstanceReadonly;

    /// <summary>Forgets earlier purchases. Must be called when the screen opens, before it shows the ships.</summary>
    public void Reset() => _shipBought = false;

    /// <summary>Shows the price of the next ship or the requirement for it. Hides the offer during tutorials, and if there is no next ship.</summary>
    public void UpdateView()
    {
        Object.Active = HasShip && !TutorialSystem.active;
        if (!HasShip)
            return;
        var next = Port.GetNextShipCost();
        if (!Port.CanBuy)
            Show(CargoportScreen.LockLevel, isLocked: true, GlobalKeys.LevelNumber[Port.GetNextUnlockLevel()]);
        else if (next.requiredTale.ToVariant() is { } tale && !next.GetRequirement().Satisfied())
            Show(CargoportScreen.LockTale[tale.caption], isLocked: true);
        else
        {
            Show(CargoportScreen.BuyShip, isLocked: false);
            BuyButton.ShowCost(next.cost);
        }
    }

    void Show(LString title, bool isLocked, LString? level = null)
    {
        _lockText.Localized(title);
        _levelRequired.Localized(level);
        _levelPanel.Object.Active = isLocked;
        BuyButton.Object.Active = !isLocked;
    }

    async Task<bool> BuyNextShip()
    {
        buyAnimation = true;
        using var end = new Finally(() => buyAnimation = false);
        var cost = Port.GetNextShipCost().cost;
        _shipBought = await UserGlobal.SendRequestIfEnough(cost, new Cargoport.BuyNextShipRequest(), LocationType.Cargo,
            onRequestReady: () => DropSystem.FlyPayment(cost, BuyButton.Rect.ScreenAt(.5f, .5f), _screen));
        return _shipBought;
    }
}
