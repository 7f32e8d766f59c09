using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer of barn materials.</summary>
/// <remarks>
/// A purchase hides the offer until the player has enlarged the barn. Then the offer starts again with the materials for the next level. It ends when
/// the barn is larger than <see cref="BankBarnOfferPromoData.barnLevel"/> allows.
/// </remarks>
public class BankBarnOfferPromoProgress : BankOfferPromoProgress, IServerEventObserver<Inventory.UpgradeStorageEvent>,
    IServerEventObserver<SeasonPass.SeasonFinishedEvent>
{
    /// <summary>The barn level below which the offer is hidden. A purchase sets it to the barn's next level. Levels count from 0 here.</summary>
    public int lastBoughtStorageLevel { get; internal set; }

    /// <summary>Whether the barn has become too large for the offer.</summary>
    public bool NeedComplete =>
        Data is BankBarnOfferPromoData { barnLevel: var range } && StorageLevel + 1 > range.max; // The levels in the range count from 1.

    public bool IsActive => IsRunning && !Hidden;

    public override bool CanComplete => completed || NeedComplete;

    public override bool IsUnneeded => StorageLevel < lastBoughtStorageLevel;

    /// <summary>Whether the offer should be shown again: once on each day on which the player logs in.</summary>
    public override bool NeedToShow =>
        Data.showPromoDialog && shown.Day(Duration.Zero) < Status.InstanceReadonly.lastAuth.Day(Duration.Zero);

    /// <summary>Whether the offer has started and its time isn't up. It can still be hidden.</summary>
    bool IsRunning => !started.IsNull && !EndTime.Passed;

    static int StorageLevel => Inventory.InstanceReadonly.storageLevel;

    public override bool OnOfferPurchase()
    {
        lastBoughtStorageLevel = StorageLevel + 1;
        started = Timestamp.Null;
        return true;
    }

    /// <summary>Starts the offer again when the player has enlarged the barn, or ends it if the barn has become too large.</summary>
    public virtual bool Event(Inventory.UpgradeStorageEvent data)
    {
        if (NeedComplete)
        {
            completed = true;
            return true;
        }
        // An offer without a time limit needs no new start: it is visible again because the barn has been enlarged.
        if (!HasTimeout || IsRunning)
            return false;
        started = Timestamp.Now;
        return true;
    }

    /// <summary>Restarts the offer when a season with a perk for the barn ends, because the barn becomes smaller.</summary>
    public virtual bool Event(SeasonPass.SeasonFinishedEvent data)
    {
        if (IsActive || SeasonPass.InstanceReadonly.progress is not { } season || !season.IsPerkReceived(PerkType.StorageLimit))
            return false;
        lastBoughtStorageLevel = 0;
        started = Timestamp.Now;
        shown = started; // Keeps the offer from opening automatically today.
        return true;
    }
}
