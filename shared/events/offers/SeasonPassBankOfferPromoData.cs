using Corvane.Modules;

namespace Corvane;

/// <summary>Sells the golden side of a season.</summary>
public class SeasonPassBankOfferPromoData : BankOfferPromoData
{
    public SeasonPassData? seasonPassData;

    /// <summary>Begins so long after the player's season.</summary>
    public Duration timeAfterStart;

    /// <summary>Only the season's own screens show it.</summary>
    public bool hideInBank;

    public override Type ProgressType => typeof(SeasonPassBankOfferPromoProgress);
    public override TransactionSource TransactionSource => TransactionSource.SeasonPassGoldenTicketBuy;

    /// <summary>The season's ticket, if it is among what is sold. Nobody needs a second one.</summary>
    public ItemStack Ticket => items.Find(part => part.item.itemId == seasonPassData?.goldenPassItem.itemId).item;

    /// <remarks>Nobody shall buy the ticket of a season that is over.</remarks>
    public override Requirement? GetRequirement(ScheduleId id) =>
        (Ticket.exists ? Requirement.Date(SeasonPass.InstanceReadonly.EndTime - duration, inverse: true) : null)
        + (seasonPassData is null ? null : Requirement.SeasonPassPlayerTimeFromStart(seasonPassData, timeAfterStart)) + base.GetRequirement(id)
        + (Ticket.exists ? Requirement.HaveItem(Ticket, isHaving: false) : null);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (seasonPassData is null)
            result.NullRef(nameof(seasonPassData));
    }
}

/// <summary>Progress with such an offer. Without a duration it ends with the season.</summary>
public class SeasonPassBankOfferPromoProgress : BankOfferPromoProgress
{
    public override Timestamp EndTime => Data.duration.IsZero ? SeasonPass.InstanceReadonly.EndTime : base.EndTime;

    public override bool HasTimeout => true;

    public override bool IsUnneeded => Offer.Ticket is { exists: true } ticket && Inventory.InstanceReadonly.Count(ticket) > 0;

    public override bool Hidden => base.Hidden || Offer.hideInBank;

    SeasonPassBankOfferPromoData Offer => (SeasonPassBankOfferPromoData)(PromoData)Data;
}
