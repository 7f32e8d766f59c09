namespace Corvane.Events;

// What pages about promotions look for in a behaviour.

/// <summary>Has a large picture.</summary>
public interface IPromoImageProvider
{
    AssetReferenceTexture PromoImage { get; }
}

/// <summary>Bears a badge.</summary>
public interface IPromoTicketProvider
{
    PromoTicketType TicketType { get; }

    /// <summary>The number on it.</summary>
    int TicketDiscount { get; }
}

/// <summary>Sells several packages.</summary>
public interface IMultiPromoTicketProvider
{
    /// <summary>The badge of each.</summary>
    MultiPromoTicket[] Tickets { get; }
}

/// <inheritdoc cref="IPromoTicketProvider"/>
public readonly record struct MultiPromoTicket(PromoTicketType ticketType, int ticketDiscount);

/// <summary>Sells an amount of a currency.</summary>
public interface IPromoCurrencyOfferProvider
{
    ItemStack AwardCurrency { get; }

    /// <summary>Shown in place of the currency's own picture, if there is one.</summary>
    AssetReferenceSprite AwardImage { get; }
}

/// <summary>Shows in a way of its own what the player has bought.</summary>
public interface ICustomPromoResult
{
    Task ShowRewards(IReadOnlyList<ItemStack> rewards);
}
