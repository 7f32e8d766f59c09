namespace Corvane;

/// <summary>The player's progress in a daily offer of the materials that the player's town buildings need next.</summary>
/// <remarks>
/// The offer never ends, but <see cref="Refresh"/> chooses new materials once a day. After a purchase, the offer sells nothing until the next refresh.
/// <see cref="PromoProgress.started"/> is the start of the day to which the materials belong, and <see cref="PromoProgress.shown"/> the time of the
/// last refresh.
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

    public bool HasTimeout => true;

    /// <summary>Whether the materials are still those of an earlier day.</summary>
    public override bool NeedToShow => IsOfEarlierDay(shown);

    public override bool NeedRefresh => NeedToShow;

    public override bool IsCooldown => Bought;

    public override bool CanComplete => false;

    public override void OnCreate() => RegenerateItems();

    /// <summary>Chooses new materials on the first call of a day. The caller has just set <see cref="PromoProgress.shown"/> to the current time.</summary>
    public override void Refresh()
    {
        if (IsOfEarlierDay(started))
            RegenerateItems();
    }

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

    static bool IsOfEarlierDay(Timestamp time) => time.Day(Duration.Zero) < GameTime.CurrentDay(Duration.Zero);
}
