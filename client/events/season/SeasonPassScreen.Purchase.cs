using Corvane.Services;

namespace Corvane.Gui.Events;

// Sells the golden pass.
public sealed partial class SeasonPassScreen
{
    /// <summary>Opens the offer for the golden pass. After a purchase, shows how the golden awards are unlocked.</summary>
    public async Task TryBuyGoldenTicket()
    {
        if (Season is not { HasGoldenPass: false } season)
            return;
        var before = new ScreenData(season);
        bool hasPurchase = await OfferPass();
        if (!hasPurchase || IsDestroyed || Profile.current == null)
            return;
        ProgressBar.TryUpdateView();
        Ticket.SetView(season);
        OpenAwardsTab();
        await _animation.Play(leaving => RewardsTab.PlayUpdateAnimations(season, before, leaving));
    }

    /// <summary>Shows the offer instead of this screen's window, until the player has decided.</summary>
    /// <returns>Whether there was a purchase. The player has then seen its rewards, or the reason why it has failed.</returns>
    async Task<bool> OfferPass()
    {
        using var busy = Lock();
        var offer = await ScreenController.Screen<SeasonPassOfferScreen>().Show(screenType);
        Window.Object.Active = false;
        PurchaseResult? result;
        using (new Finally(() => Window.Object.Active = true))
            result = await offer;
        if (result == null)
            return false;
        await result.Presented;
        return true;
    }
}
