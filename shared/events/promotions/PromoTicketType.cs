namespace Corvane;

/// <summary>The text on the badge of an offer, such as "New" or "20% off".</summary>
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
