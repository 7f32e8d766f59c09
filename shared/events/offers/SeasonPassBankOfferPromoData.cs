using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the bank for a season. Most of them contain the golden pass, which players need for the golden awards.</summary>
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
    /// <remarks>Players can't get an offer with the golden pass if they already own the pass, or if the season would end before the offer.</remarks>
    public override Requirement? GetRequirement(ScheduleId id)
    {
        var joinedSeason = seasonPassData is null ? null : Requirement.SeasonPassPlayerTimeFromStart(seasonPassData, timeAfterStart);
        var requirement = joinedSeason + base.GetRequirement(id);
        if (!Ticket.exists)
            return requirement;
        var endsBeforeSeason = Requirement.Date(SeasonPass.InstanceReadonly.EndTime - duration, inverse: true);
        var hasNoPass = Requirement.HaveItem(Ticket, isHaving: false);
        return endsBeforeSeason + requirement + hasNoPass;
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (seasonPassData is null)
            result.NullRef(nameof(seasonPassData));
    }
}
