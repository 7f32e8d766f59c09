using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests which offers the bank shows in front of its usual packages.</summary>
public sealed class BankOfferTests
{
    /// <summary>A number is an offer with that price in dollars, "barn" the offer with materials for the barn, and "season" the golden pass.</summary>
    /// <param name="offers">All offers.</param>
    /// <param name="bank">The currency that the bank sells.</param>
    /// <param name="paid">The total amount that the player has spent so far, in dollars.</param>
    /// <param name="chosen">The offers that the bank shows.</param>
    [Theory]
    [InlineData("1 2 3", BankType.Money, 0, "1 2")]
    [InlineData("1 barn 2 3", BankType.Cash, 0, "1 barn")]
    [InlineData("1 2 3 20", BankType.Money, 10, "3 20")]
    [InlineData("1 2 15 20 50", BankType.Money, 10, "15 20")]
    [InlineData("1 2 3 20 barn", BankType.Cash, 10, "3 barn")]
    [InlineData("1 2 season", BankType.Cash, 0, "season 1")]
    [InlineData("1 2 season 20", BankType.Cash, 10, "season 20")]
    [InlineData("", BankType.Cash, 50, "")]
    public void BankShowsTwoSuitableOffers(string offers, BankType bank, float paid, string chosen)
    {
        var all = offers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(CreateOffer);
        var shown = BankOfferChoice.Choose(all, bank, paid);
        Assert.Equal(chosen, string.Join(' ', shown.Select(offer => offer.Data.name)));
    }

    static BankOfferPromoBehaviour CreateOffer(string name) => new(name switch
    {
        "barn" => new BankBarnOfferPromoData { name = name },
        "season" => new SeasonPassBankOfferPromoData { name = name, costInUSD = 5 },
        _ => new BankOfferPromoData { name = name, costInUSD = float.Parse(name) },
    });
}
