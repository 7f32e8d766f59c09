using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys coins for real money, and then the offer of building materials that comes once a day.</summary>
public sealed class PurchaseTests : IDisposable
{
    /// <summary>The number of building materials in one offer.</summary>
    const int Materials = 60;

    readonly PlayedFarm _farm = new("purchase");

    /// <summary>The buy button of the building materials. Null if another offer is shown, or if the materials have already been bought today.</summary>
    /// <remarks>Only exists in the game's process.</remarks>
    static Component? MaterialsButton =>
        Screens.Top is PromoScreen { Current: { promoData.promo: DailyOfferMaterialsPromoBehaviour { Progress.IsCooldown: false } } page }
            ? page.Object.GetBelow<PromoBuyButtonRenderer>()?.Button
            : null;

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void FirstPaymentUnlocksOffersAndDailyMaterialsAreSoldOnce()
    {
        // The player is at level 14, but has never paid. The main screen shows offers only to players who have paid before.
        _farm.RestartLater(minutes: 0, "port.json");
        Assert.False(Game.Is(() => MainScreen.Instance!.Offers.Shown != null));
        BuyCoins();
        OpenOffers();
        BuyMaterials();

        // The offer is available again on the next day.
        _farm.RestartLater(minutes: 24 * 60);
        Game.WaitUntil(() => MainScreen.Instance!.Offers.Shown is { Progress.IsCooldown: false });
        _farm.TakePicture("next-day");
    }

    public void Dispose() => _farm.Dispose();

    void BuyCoins()
    {
        Game.Click(() => MainScreen.Instance!.Part<MoneyCount>());
        _farm.Buy(() => Screens.Part<BankPackage>()?.BuyButton);
        WaitForItems();
    }

    void OpenOffers()
    {
        // While no event is running, an offer may open automatically and cover the main screen.
        Game.WaitUntil(() => MainScreen.Instance!.Offers.Shown != null && (Screens.IsIdle || Screens.Top is PromoScreen));
        _farm.TakePicture("offers-begin");
        if (Game.Is(() => Screens.IsIdle))
            Game.Click(() => MainScreen.Instance!.Offers);
        Game.WaitUntil(() => Screens.Top is PromoScreen);
    }

    void BuyMaterials()
    {
        while (!Game.Is(() => MaterialsButton != null))
            Game.Click(() => ((PromoScreen)Screens.Top!).RightButton);
        _farm.TakePicture("boards");
        int before = CountItemsInBarn();
        _farm.Buy(() => MaterialsButton);
        WaitForItems();
        Assert.Equal(before + Materials, CountItemsInBarn());
    }

    /// <summary>Waits until the bought items have reached their counters.</summary>
    void WaitForItems() => Game.WaitUntil(() => !DropSystem.Active && Screens.Top is MainScreen or PromoScreen);

    int CountItemsInBarn() => Game.AskNumber(() => Inventory.InstanceReadonly.storage);
}
