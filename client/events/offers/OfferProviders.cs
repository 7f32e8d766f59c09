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

    /// <summary>The number that the badge shows, such as a discount in percent.</summary>
    int TicketDiscount { get; }
}

/// <summary>A promotion with several packages, each with its own badge.</summary>
public interface IMultiPromoTicketProvider
{
    MultiPromoTicket[] Tickets { get; }
}

/// <inheritdoc cref="IPromoTicketProvider"/>
public readonly record struct MultiPromoTicket(PromoTicketType ticketType, int ticketDiscount);

/// <summary>A promotion that sells a currency.</summary>
public interface IPromoCurrencyOfferProvider
{
    ItemStack AwardCurrency { get; }

    /// <summary>The picture to show instead of the currency's own picture. An empty reference if there is none.</summary>
    AssetReferenceSprite AwardImage { get; }
}

/// <summary>A promotion that defines how purchased items are shown to the player. Other promotions use the common screen.</summary>
public interface ICustomPromoResult
{
    Task ShowRewards(IReadOnlyList<ItemStack> rewards);
}
