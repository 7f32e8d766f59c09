using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Prepares, finds and ends special offers for real money.</summary>
static class OfferSteps
{
    /// <summary>The button on the main screen that shows an offer.</summary>
    public static MultiPromoButton Button => MainScreen.Instance!.Offers;

    /// <summary>Enables the promotions with these names and disables all others.</summary>
    public static void Allow(params string[] offers)
    {
        foreach (var data in GameData.All<PromoData>())
            data.enabled.settingsEnabled = offers.Contains(data.name);
    }

    /// <summary>Allows only these offers, and restarts the game with a player who gets them.</summary>
    /// <param name="game">The running game.</param>
    /// <param name="offers">The names of the offers.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="hasPaid">Whether the player has spent real money before. Most offers are only for such players.</param>
    public static void RestartWithOffers(this StartedGame game, string[] offers, int level = 10, bool hasPaid = true)
    {
        Allow(offers);
        game.App.Await(new SetSpentMoney { ltv = hasPaid ? 1 : 0 }.WaitForServerApprove());
        game.RestartLater(Duration.Zero, wallet => wallet.level = level);
    }

    /// <summary>Returns the button that buys the offer on a screen.</summary>
    public static UIRect GetBuyButton(this PromoScreen screen) => screen.Current!.Object.GetBelow<PromoBuyButtonRenderer>()!.Button.Rect;

    /// <summary>Ends an offer as if its time had run out.</summary>
    public static void EndOffer(this TestApp app, string offer) => app.Await(new EndOfferRequest { offer = offer }.WaitForServerApprove());

    sealed class EndOfferRequest : Module<Promotions>.Request
    {
        public string offer = "";

        protected override void Process(Promotions promotions) =>
            promotions.CompleteProgressWith(promotions.progress.Values.Single(running => running.Data.name == offer), PromoCompleteMode.Timeout);
    }
}
