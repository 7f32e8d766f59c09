/*
 * Checks that the diamond counter shows the barn offer only once the barn's upgrade screen has
 * been open, and that no new offer is marked after a click on it has opened the bank.
 */
using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

public sealed class BarnOfferTests() : GameTests(RaceSteps.Start())
{
    [Fact]
    public void DiamondCounterShowsTheBarnOfferAfterTheBarnWasFull()
    {
        // The offer is already active here, so the counter's silence isn't due to a missing offer.
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any(offer => offer.Data is BankBarnOfferPromoData));
        var counter = MainScreen.Instance!.Part<CashCount>();
        Assert.False(counter.HasBarnOffer);
        App.Await(ScreenController.Screen<InventoryUpgradeScreen>().Show(LocationType.Farm));
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(.5f);
        Assert.True(counter.HasBarnOffer);
        App.Click(counter.Rect);
        App.Until(() => Top is BankScreen);
        App.Advance(.5f);
        Assert.False(counter.HasNewOffer);
    }
}
