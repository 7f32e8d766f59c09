using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the bank for a season, usually of its golden pass.</summary>
public class SeasonPassBankOfferPromoData : BankOfferPromoData
{
    public SeasonPassData? seasonPassData;

    /// <summary>The minimum time between the player's start of the season and the start of the offer.</summary>
    public Duration timeAfterStart;

    /// <summary>Whether the offer is shown only on the season's own screens, not in the bank.</summary>
    public bool hideInBank;

    public override Type ProgressType => typeof(SeasonPassBankOfferPromoProgress);
    public override TransactionSource TransactionSource => TransactionSource.SeasonPassGoldenTicketBuy;

    /// <summary>The season's golden pass, if the offer contains it. Otherwise an empty stack.</summary>
    public ItemStack Ticket => items.Find(part => part.item.itemId == seasonPassData?.goldenPassItem.itemId).item;

    /// <summary>Whether the player can buy the offer now. Offers with <see cref="PromoData.DryRun"/> also run, but are never shown.</summary>
    public bool IsOnSale => !DryRun && Promotions.InstanceReadonly.progress.ContainsKey(this);

    /// <inheritdoc/>
    /// <remarks>An offer with the golden pass can't start if it would last longer than the season, or if the player already has the pass.</remarks>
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

/// <summary>The player's progress in a <see cref="SeasonPassBankOfferPromoData"/>. An offer without a duration ends with the season.</summary>
public class SeasonPassBankOfferPromoProgress : BankOfferPromoProgress
{
    public override Timestamp EndTime => Data.duration.IsZero ? SeasonPass.InstanceReadonly.EndTime : base.EndTime;

    public override bool HasTimeout => true;

    public override bool IsUnneeded => Offer.Ticket is { exists: true } ticket && Inventory.InstanceReadonly.Count(ticket) > 0;

    public override bool Hidden => base.Hidden || Offer.hideInBank;

    SeasonPassBankOfferPromoData Offer => (SeasonPassBankOfferPromoData)(PromoData)Data;
}
