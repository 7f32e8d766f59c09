using Corvane.Gui.Events;
using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the end of special offers that the player is looking at or buying.</summary>
public sealed class OfferEndTests : GameTests
{
    /// <summary>An offer for players who have never paid. It is only sold in the bank, where a button shows its details.</summary>
    const string BankOffer = "welcomeBasket";

    /// <summary>An offer that opens automatically. A click on the sale in the bank opens it, too.</summary>
    const string AutomaticOffer = "diamondDays";

    [Fact]
    public void DetailsOfABankOfferCloseWhenItEnds()
    {
        StartBankOffer();
        var bank = OpenBank();
        App.Click(bank.Offers.Single().InfoButton!.Rect);
        App.Until(() => Top is BankOfferInfoPopUp { Locked: false });
        App.EndOffer(BankOffer);
        AssertOnlyTheWindowHasClosed(bank);
    }

    [Fact]
    public void SaleInTheBankClosesWhenItEnds()
    {
        StartAutomaticOffer();
        App.Await(ScreenController.Instance.CloseAllScreens());
        var bank = OpenBank();
        App.Click(bank.Sale.Rect);
        App.Until(() => Top is CurrencyOfferPromoScreen { Locked: false });
        App.EndOffer(AutomaticOffer);
        AssertOnlyTheWindowHasClosed(bank);
    }

    [Fact]
    public void BankOfferThatEndsDuringAPurchaseIsntSoldAnyMore()
    {
        StartBankOffer();
        var bank = OpenBank();
        EndDuringPurchase(BankOffer, bank.Offers.Single().BuyButton.Rect);
        Assert.Same(bank, Top);
        Assert.Empty(bank.Offers);
    }

    [Fact]
    public void AutomaticOfferThatEndsDuringAPurchaseCloses()
    {
        var offer = StartAutomaticOffer();
        EndDuringPurchase(AutomaticOffer, offer.GetBuyButton());
        Assert.IsType<MainScreen>(Top);
    }

    void StartBankOffer()
    {
        Game.RestartWithOffers([BankOffer], hasPaid: false);
        App.Until(() => PromoSystem.GetActiveBankPromos(BankType.Cash).Any());
    }

    PromoScreen StartAutomaticOffer()
    {
        Game.RestartWithOffers([AutomaticOffer]);
        return WaitFor<PromoScreen>();
    }

    BankScreen OpenBank()
    {
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        return (BankScreen)Top;
    }

    /// <summary>Ends an offer while the store is asking the player to confirm its purchase. Then the player cancels.</summary>
    void EndDuringPurchase(string offer, UIRect buyButton)
    {
        var store = new ScriptedStore();
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(store));
        App.Click(buyButton);
        App.Until(() => store.Asked != null);
        App.EndOffer(offer);
        App.Advance(1);
        store.Refuse();
        App.Advance(2);
    }

    /// <summary>Checks that the window of an offer has closed, and that the bank is still open but no longer shows the offer.</summary>
    void AssertOnlyTheWindowHasClosed(BankScreen bank)
    {
        App.Advance(1);
        Assert.Same(bank, Top);
        Assert.Empty(bank.Offers);
        Assert.False(bank.Sale.Object.Active);
    }
}
