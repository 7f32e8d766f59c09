using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;
using Corvane.Story;

namespace Corvane.Gui.Trade;

/// <summary>The offer of one more ship at the port: its price, or what the player must reach before buying it.</summary>
sealed class NextShipOffer : UIComponent
{
    readonly CargoportScreen _screen;
    readonly Label _lockText = Lettering.Outlined("", 32).Centred(), _levelRequired = Lettering.Plain("", 32, Palette.Mocha);

    /// <summary>A lock, with the required level if there is one. It replaces the button while the player can't buy the ship.</summary>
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

    /// <summary>Whether a purchase is running. A ship that appears meanwhile was just bought.</summary>
    public bool buyAnimation { get; private set; }

    /// <summary>Whether there is a next ship to show. After a purchase, a ship that requires a higher level is hidden until the screen opens again.</summary>
    public bool HasShip => Module.CanHaveMore && (Module.CanBuy || !(_shipBought || buyAnimation));

    static Cargoport Module => Cargoport.InstanceReadonly;

    /// <summary>Forgets earlier purchases. Must be called when the screen opens.</summary>
    public void Reset() => _shipBought = false;

    /// <summary>Shows the price of the next ship or the requirement for it. Hides the offer during tutorials, and if there is no next ship.</summary>
    public void UpdateView()
    {
        Object.Active = HasShip && !TutorialSystem.active;
        if (!HasShip)
            return;
        var next = Module.GetNextShipCost();
        bool needsLevel = !Module.CanBuy;
        bool needsTale = !needsLevel && next.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) != null;
        BuyButton.Object.Active = !needsLevel && !needsTale;
        _levelPanel.Object.Active = needsLevel || needsTale;
        // The title names the tale, so there is only a lock below it.
        _levelRequired.Localized(needsLevel ? GlobalKeys.LevelNumber[Module.GetNextUnlockLevel()] : null);
        if (needsLevel)
            _lockText.Localized(CargoportScreen.LockLevel);
        else if (needsTale)
            _lockText.Localized(CargoportScreen.LockTale[next.requiredTale.ToVariant()!.caption]);
        else
        {
            _lockText.Localized(CargoportScreen.BuyShip);
            BuyButton.ShowCost(next.cost);
        }
    }

    /// <returns>Whether the player has bought the ship.</returns>
    async Task<bool> BuyNextShip()
    {
        buyAnimation = true;
        using var end = new Finally(() => buyAnimation = false);
        var cost = Module.GetNextShipCost().cost;
        _shipBought = await UserGlobal.SendRequestIfEnough(cost, new Cargoport.BuyNextShipRequest(), LocationType.Cargo,
            onRequestReady: () => DropSystem.FlyPayment(cost, BuyButton.Rect.ScreenAt(.5f, .5f), _screen));
        return _shipBought;
    }
}
