using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys coins for real money, and then the offer of building materials that comes once a day.</summary>
public sealed class PurchaseTests
{
    /// <summary>The buy button of the building materials. Null if another offer is shown, or if the materials have already been bought today.</summary>
    static Component? BoardsButton =>
        Screens.Top is PromoScreen { Current: { promoData.promo: DailyOfferMaterialsPromoBehaviour { Progress.IsCooldown: false } } page }
            ? page.Object.GetBelow<PromoBuyButtonRenderer>()?.Button
            : null;

    [Fact]
    public void FirstPaymentUnlocksOffersAndDailyMaterialsAreSoldOnce()
    {
        using var farm = new PlayedFarm("purchase");
        var game = farm.Window;
        farm.RestartLater(0, "port.json");
        Assert.False(game.Is(() => MainScreen.Instance!.Offers.Shown != null));
        game.Click(() => MainScreen.Instance!.Part<MoneyCount>());
        Buy(() => Screens.Part<BankPackage>()?.BuyButton);

        // While no event is running, an offer may open automatically and cover the main screen.
        game.WaitUntil(() => MainScreen.Instance!.Offers.Shown != null && (Screens.IsIdle || Screens.Top is PromoScreen));
        farm.TakePicture("offers-begin");
        if (game.Is(() => Screens.IsIdle))
            game.Click(() => MainScreen.Instance!.Offers);
        game.WaitUntil(() => Screens.Top is PromoScreen);
        while (!game.Is(() => BoardsButton != null))
            game.Click(() => ((PromoScreen)Screens.Top!).RightButton);
        farm.TakePicture("boards");
        int before = int.Parse(game.Ask(() => Inventory.InstanceReadonly.storage));
        Buy(() => BoardsButton);
        Assert.Equal($"{before + 60}", game.Ask(() => Inventory.InstanceReadonly.storage));

        // The offer is available again on the next day.
        farm.RestartLater(24 * 60);
        game.WaitUntil(() => MainScreen.Instance!.Offers.Shown is { Progress.IsCooldown: false });
        farm.TakePicture("next-day");

        void Buy(Func<Component?> button)
        {
            game.Click(button);
            game.Click(() => Screens.PayButton);
            game.WaitUntil(() => Screens.Top is SuccessBuyScreen);
            farm.TakePicture("bought");
            farm.Tap(640, 80);
            game.WaitUntil(() => !DropSystem.Active && Screens.Top is MainScreen or PromoScreen);
        }
    }
}
