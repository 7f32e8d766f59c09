using Corvane.Events;

namespace Corvane.Gui.Spending;

/// <summary>Chooses which special offers the bank shows beside its packages.</summary>
static class BankOfferChoice
{
    /// <summary>The total spending from which large offers are preferred, and the price above which an offer is large, in dollars.</summary>
    const float GenerousLtv = 10, LargeOfferPrice = 10;

    /// <summary>Sorts offers by price, the cheapest first. Offers of the season come before all others.</summary>
    public static BankOfferPromoBehaviour[] Sort(IEnumerable<BankOfferPromoBehaviour> offers) =>
        [.. offers.OrderByDescending(offer => offer.Data is SeasonPassBankOfferPromoData).ThenBy(offer => offer.Data.costInUSD)];

    /// <summary>Returns the most suitable offers, at most two.</summary>
    /// <param name="ltv">The total amount that the player has spent so far, in dollars.</param>
    public static BankOfferPromoBehaviour[] Choose(IEnumerable<BankOfferPromoBehaviour> offers, BankType bank, float ltv)
    {
        var sorted = Sort(offers);
        var barn = sorted.FirstOrDefault(offer => offer.Data is BankBarnOfferPromoData);
        BankOfferPromoBehaviour[] others = [.. sorted.Where(offer => offer.Data is not BankBarnOfferPromoData)];
        if (ltv >= GenerousLtv && others.Length > 2)
            others = PreferLarge(others);
        // An offer for the barn always gets the second place, but only beside diamonds.
        return barn != null && bank == BankType.Cash ? [.. others.Take(1), barn] : [.. others.Take(2)];
    }

    /// <summary>Returns large offers and season offers. If there are fewer than two, returns the two most expensive that aren't for the season.</summary>
    static BankOfferPromoBehaviour[] PreferLarge(BankOfferPromoBehaviour[] sorted)
    {
        BankOfferPromoBehaviour[] large = [.. sorted.Where(offer => offer.Data is SeasonPassBankOfferPromoData or { costInUSD: > LargeOfferPrice })];
        return large.Length >= 2 ? large : sorted[^2..];
    }
}
