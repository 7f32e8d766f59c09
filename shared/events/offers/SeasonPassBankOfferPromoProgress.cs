using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer for a season. The offer ends with the season, unless it has a duration of its own.</summary>
public class SeasonPassBankOfferPromoProgress : BankOfferPromoProgress
{
    public override Timestamp EndTime => Data.duration.IsZero ? SeasonPass.InstanceReadonly.EndTime : base.EndTime;

    public override bool HasTimeout => true;

    /// <summary>Whether the offer contains the golden pass, and the player already owns it.</summary>
    public override bool IsUnneeded => Offer.Ticket is { exists: true } ticket && Inventory.InstanceReadonly.Count(ticket) > 0;

    public override bool Hidden => base.Hidden || Offer.hideInBank;

    SeasonPassBankOfferPromoData Offer => (SeasonPassBankOfferPromoData)Data;
}
