/*
 * Offers its packages side by side, so it names no single purchase and supplies one badge per
 * package.
 */
namespace Corvane.Events;

/// <summary>An offer with several packages, which are bought separately.</summary>
public sealed class MultiOfferMultiPromoBehaviour(MultiPackageOfferPromoData data)
    : PromoBehaviour<MultiPackageOfferPromoData, MultiPackageOfferPromoProgress>(data), IPromoImageProvider, IMultiPromoTicketProvider
{
    public override IPurchasable? Purchase => null;

    public AssetReferenceTexture PromoImage => Data.image;

    /// <summary>
    /// Built once, in package order: Tickets[1] belongs to the second package.
    /// </summary>
    public MultiPromoTicket[] Tickets { get; } = [.. data.packages.Select(package => new MultiPromoTicket(package.ticketType, package.discount))];
}
