using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Story;

namespace Corvane.Gui.Trade;

// The offer of one more ship, below a small picture of it.
public sealed partial class CargoportScreen
{
    // The titles above the price, the required level and the required tale.
    static readonly Lkey BuyShip = "One more ship";
    static readonly Lkey LockLevel = "One more ship";
    static readonly Lkey<LString> LockTale = "One more ship after the tale '[0]'";

    readonly NextShipOffer _lockPanel = new();

    /// <summary>Whether the player has just bought a ship. Until the screen opens again, the next ship is hidden if it requires a higher level.</summary>
    bool _shipBought;

    /// <summary>Whether the purchase of a ship is running. A ship that appears meanwhile was just bought, and is shown with an animation.</summary>
    bool _buyAnimation;

    public BlockButton BuyButton => _lockPanel.BuyButton;

    /// <summary>Whether the next ship is shown, with its price or the requirement for it.</summary>
    bool IsShipOffered => Module.CanHaveMore && (Module.CanBuy || !(_shipBought || _buyAnimation));

    void ShowOffer()
    {
        _lockPanel.Object.Active = IsShipOffered && !TutorialSystem.active;
        if (!IsShipOffered)
            return;
        var cost = Module.GetNextShipCost();
        if (!Module.CanBuy)
            _lockPanel.ShowRequirement(LockLevel, GlobalKeys.LevelNumber[Module.GetNextUnlockLevel()]);
        else if (cost.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) != null)
            _lockPanel.ShowRequirement(LockTale[cost.requiredTale.ToVariant()!.caption], level: null);
        else
            _lockPanel.ShowPrice(BuyShip, cost.cost);
    }

    async Task<bool> BuyNextShip()
    {
        _buyAnimation = true;
        using var end = new Finally(() => _buyAnimation = false);
        var cost = Module.GetNextShipCost().cost;
        _shipBought = await UserGlobal.SendRequestIfEnough(cost, new Cargoport.BuyNextShipRequest(), LocationType.Cargo,
            onRequestReady: () => DropSystem.FlyPayment(cost, BuyButton.Rect.ScreenAt(.5f, .5f), this));
        return _shipBought;
    }
}
