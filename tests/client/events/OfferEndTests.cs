using Corvane.Gui.Events;
using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the end of special offers that the player is looking at or buying.</summary>
/// <remarks>The welcome basket is for players who have never paid, and is only sold in the bank. The other offer also opens automatically.</remarks>
public sealed class OfferEndTests : GameTests
{
    /// <summary>The player has opened the window in the bank. Only the window closes, and the bank no longer shows the offer.</summary>
    [Theory]
    [InlineData("welcomeBasket", false, typeof(BankOfferInfoPopUp))]
    [InlineData("diamondDays", true, typeof(CurrencyOfferPromoScreen))]
    public void WindowOfAnOfferClosesWhenTheOfferEnds(string offer, bool hasPaid, Type window)
    {
        StartOffer(offer, hasPaid);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var bank = OpenBank();
        App.Click((bank.Offers.SingleOrDefault()?.InfoButton ?? (UIComponent)bank.Sale).Rect);
        App.Until(() => Top.GetType() == window && !Top.Locked);
        App.EndOffer(offer);
        App.Advance(1);
        Assert.IsType<BankScreen>(Top);
        Assert.Equal((0, false), (bank.Offers.Count(), bank.Sale.Object.Active));
    }

    /// <summary>The offer ends while the store is asking the player to confirm the purchase. Then the player cancels.</summary>
    [Theory]
    [InlineData("diamondDays", true)]
    [InlineData("welcomeBasket", false)]
    public void OfferThatEndsDuringAPurchaseIsntSoldAnyMore(string offer, bool hasPaid)
    {
        StartOffer(offer, hasPaid);
        var buyButton = Top is PromoScreen ? WaitFor<PromoScreen>().GetBuyButton() : OpenBank().Offers.Single().BuyButton.Rect;
        var store = new ScriptedStore();
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(store));
        App.Click(buyButton);
        App.Until(() => store.Asked != null);
        App.EndOffer(offer);
        App.Advance(1);
        store.Refuse();
        App.Advance(2);
        Assert.True(Top is MainScreen || Top is BankScreen bank && !bank.Offers.Any());
    }

    /// <summary>Starts an offer, and waits until it has opened automatically or is sold in the bank.</summary>
    void StartOffer(string offer, bool hasPaid)
    {
        Game.RestartWithOffers([offer], hasPaid: hasPaid);
        App.Until(() => Top is PromoScreen || PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
    }

    BankScreen OpenBank()
    {
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        return (BankScreen)Top;
    }
}
