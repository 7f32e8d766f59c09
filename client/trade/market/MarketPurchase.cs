using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>What the player buys with one click in the market: the offer of a stall, or another stall.</summary>
/// <param name="screen">The screen of the market. It is locked during the purchase.</param>
/// <param name="position">The centre of the clicked stall, in screen pixels. The payment flies there, and the goods come from there.</param>
sealed class MarketPurchase(MarketScreen screen, Vector2 position)
{
    static Market Module => Market.InstanceReadonly;

    /// <summary>Buys another stall for diamonds. A double click doesn't also buy the next one, which may appear in the same place.</summary>
    public Task BuyStall() => screen.PayOnce(async () =>
    {
        int cash = Module.NextSlotCost;
        bool isBought = await UserGlobal.SendRequestIfEnough(cash, new Market.PurchaseSlot(), LocationType.Market);
        if (!isBought)
            return false;
        DropSystem.FlyPayment([ItemStack.Cash(cash)], position, screen);
        return true;
    });

    /// <summary>Buys an offer if the player agrees, can pay for it, and has enough space in the barn.</summary>
    /// <param name="index">The index of the offer in <see cref="Market.slots"/>.</param>
    public async Task BuyOffer(MarketOffer offer, int index)
    {
        using var busy = screen.Lock();
        // The player confirms special offers in a screen of their own. Their items fit into the barn even if it is full.
        bool isSpecial = offer.type == MarketGeneratorType.Special;
        var updated = Module.updated;
        bool isAgreed = isSpecial
            ? await ScreenController.Screen<MarketSpecialOfferScreen>().Show(offer).WaitForResult<MarketSpecialOfferScreen, bool>()
            : await UserGlobal.EnsureEnoughStorageSpace(offer.reward, LocationType.Market);
        if (!isAgreed)
            return;
        bool canPay = await UserGlobal.EnsureEnough(offer.cost, LocationType.Market, needConfirm: !isSpecial);
        // The offers may have been replaced while the player was deciding.
        if (!canPay || Module.updated != updated)
            return;
        offer.cost.PlaySpendResources();
        DropSystem.FlyPayment(offer.cost, position, screen);
        var response = await new Market.BuyOffer { index = index };
        DropSystem.Drop(response.rewards ?? [], position, screen);
    }
}
