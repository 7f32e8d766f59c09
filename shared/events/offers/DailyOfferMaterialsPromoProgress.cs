namespace Corvane;

/// <summary>The player's progress in a daily offer of the materials that the player's town buildings need next.</summary>
/// <remarks>
/// The offer never ends, but <see cref="Refresh"/> chooses new materials once a day. After a purchase, the offer sells nothing until the next refresh.
/// <see cref="PromoProgress.started"/> is the start of the day to which the materials belong. DailyOfferMaterialsPromoProgress.Choice.cs chooses them.
/// </remarks>
public partial class DailyOfferMaterialsPromoProgress : PromoProgress<DailyOfferMaterialsPromoData>, IServerEventObserver<PaymentCompleteEvent>,
    ITimedPromoProgress
{
    /// <summary>Whether the player has bought the materials of the current day.</summary>
    public bool Bought { get; internal set; }

    /// <summary>The materials of the current day, with their amounts.</summary>
    public ItemCollection<GameItem, int> Items { get; internal set; } = new();

    /// <summary>The time until which the current materials are offered. The offer itself doesn't end then, but gets new materials.</summary>
    public Timestamp EndTime => started + Data.duration;

    /// <summary>Always true, so that screens show the time until the next materials.</summary>
    public bool HasTimeout => true;

    /// <summary>Whether a new day has begun since the offer was last refreshed or opened. It then needs new materials, and may open automatically.</summary>
    public override bool NeedToShow => IsOfEarlierDay(shown);

    public override bool NeedRefresh => NeedToShow;

    public override bool IsCooldown => Bought;

    public override bool CanComplete => false;

    public override void OnCreate() => RegenerateItems();

    /// <summary>Chooses the materials of a new day. Does nothing if they are already today's, so players can't exchange them by asking again.</summary>
    public override void Refresh()
    {
        if (IsOfEarlierDay(started))
            RegenerateItems();
    }

    /// <summary>Called after each payment. Marks the materials as bought if the player has paid for this offer, whose record is itself the product.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual bool Event(PaymentCompleteEvent data)
    {
        if (!Data.Equals(data.purchasable))
            return false;
        Bought = true;
        return true;
    }

    internal override void Repair()
    {
        base.Repair();
        Items ??= new();
    }

    /// <summary>Returns whether a time belongs to an earlier day than the current time. Days begin at midnight UTC.</summary>
    static bool IsOfEarlierDay(Timestamp time) => time.Day(Duration.Zero) < GameTime.CurrentDay(Duration.Zero);
}
