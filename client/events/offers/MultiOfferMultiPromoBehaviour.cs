namespace Corvane.Events;

/// <summary>Several packages side by side, each bought by itself.</summary>
public sealed class MultiOfferMultiPromoBehaviour(MultiPackageOfferPromoData data) : PromoBehaviour<MultiPackageOfferPromoData, MultiPackageOfferPromoProgress>(data), IPromoImageProvider, IMultiPromoTicketProvider
{
    public override IPurchasable? Purchase => null;

    public AssetReferenceTexture PromoImage => Data.image;

    public MultiPromoTicket[] Tickets { get; } = [.. data.packages.Select(package => new MultiPromoTicket(package.ticketType, package.discount))];
}
