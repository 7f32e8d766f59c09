namespace Corvane.Events;

// The interfaces through which the page of an offer reads the promotion's data.

/// <summary>A promotion with a large picture.</summary>
public interface IPromoImageProvider
{
    AssetReferenceTexture PromoImage { get; }
}

/// <summary>A promotion with a badge, such as "-50%".</summary>
public interface IPromoTicketProvider
{
    PromoTicketType TicketType { get; }

    /// <summary>The number on the badge.</summary>
    int TicketDiscount { get; }
}

/// <summary>A promotion with several packages, each with its own badge.</summary>
public interface IMultiPromoTicketProvider
{
    /// <summary>The badges of the packages, in the same order.</summary>
    MultiPromoTicket[] Tickets { get; }
}

/// <inheritdoc cref="IPromoTicketProvider"/>
public readonly record struct MultiPromoTicket(PromoTicketType ticketType, int ticketDiscount);

/// <summary>A promotion that sells a currency.</summary>
public interface IPromoCurrencyOfferProvider
{
    ItemStack AwardCurrency { get; }

    /// <summary>A picture that replaces the one of the currency, or an empty reference.</summary>
    AssetReferenceSprite AwardImage { get; }
}

/// <summary>A promotion that shows purchases in its own way.</summary>
public interface ICustomPromoResult
{
    Task ShowRewards(IReadOnlyList<ItemStack> rewards);
}
