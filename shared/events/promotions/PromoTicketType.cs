namespace Corvane;

/// <summary>The badge on an offer.</summary>
public enum PromoTicketType
{
    None = 0,
    Discount = 1,
    Xn = 2,
    New = 3,
    Special = 4,
    More = 5,
    PlusPercent = 6,
    Profit = 7,
}
