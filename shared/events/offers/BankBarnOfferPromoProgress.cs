using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer of the materials for the barn's next level.</summary>
/// <remarks>
/// <para>After a purchase, the offer is hidden until the player has enlarged the barn. Then it is sold again, with the materials for the next level.</para>
/// <para>An offer with a time limit also disappears when its time is up. It returns in the same way.</para>
/// <para>The offer ends for good when the barn is larger than <see cref="BankBarnOfferPromoData.barnLevel"/> allows.</para>
/// </remarks>
public class BankBarnOfferPromoProgress : BankOfferPromoProgress, IServerEventObserver<Inventory.UpgradeStorageEvent>,
    IServerEventObserver<SeasonPass.SeasonFinishedEvent>
{
    /// <summary>The level that the barn must have before the offer is shown again after a purchase. 0 if the offer needn't wait.</summary>
    public int lastBoughtStorageLevel { get; internal set; }

    /// <summary>Whether the barn has become too large for the offer.</summary>
    public bool NeedComplete =>
        Data is BankBarnOfferPromoData { barnLevel: var range } && StorageLevel + 1 > range.max; // The levels in the range count from 1.

    /// <summary>Whether the offer isn't hidden and its time is running. Always false for an offer without a time limit.</summary>
    public bool IsActive => IsTimeRunning && !Hidden;

    /// <summary>Whether the offer is over. Other offers also end when their time is up, but this one returns.</summary>
    public override bool CanComplete => completed || NeedComplete;

    /// <summary>Whether the player has bought the offer and hasn't enlarged the barn since. It is then <see cref="PromoProgress.Hidden"/>.</summary>
    public override bool IsUnneeded => StorageLevel < lastBoughtStorageLevel;

    /// <summary>Whether the offer should open automatically: once on each day on which the player logs in.</summary>
    public override bool NeedToShow =>
        Data.showPromoDialog && shown.Day(Duration.Zero) < Status.InstanceReadonly.lastAuth.Day(Duration.Zero);

    bool IsTimeRunning => !started.IsNull && !EndTime.Passed;

    /// <summary>The barn's level, counted from 0.</summary>
    static int StorageLevel => Inventory.InstanceReadonly.storageLevel;

    /// <summary>Hides the offer until the barn has its next level.</summary>
    /// <inheritdoc/>
    public override bool OnOfferPurchase()
    {
        lastBoughtStorageLevel = StorageLevel + 1;
        started = Timestamp.Null; // The time limit begins again when the offer returns.
        return true;
    }

    /// <summary>Called when the player has enlarged the barn. Ends the offer or, if its time isn't running, starts it again.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual bool Event(Inventory.UpgradeStorageEvent data)
    {
        if (NeedComplete)
        {
            completed = true;
            return true;
        }
        // Without a time limit, there is nothing to start: the offer is shown as soon as the barn has the necessary level.
        if (!HasTimeout || IsTimeRunning)
            return false;
        started = Timestamp.Now;
        return true;
    }

    /// <summary>Called when a season ends. If the season had enlarged the barn, the player loses this space, so the offer is sold again.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual bool Event(SeasonPass.SeasonFinishedEvent data)
    {
        bool hadMoreSpace = SeasonPass.InstanceReadonly.progress is { } season && season.IsPerkReceived(PerkType.StorageLimit);
        if (IsActive || !hadMoreSpace)
            return false;
        lastBoughtStorageLevel = 0; // The offer no longer waits for a larger barn.
        started = Timestamp.Now;
        shown = started; // So NeedToShow is false today. The client opens the offer once anyway, because the season has ended.
        return true;
    }
}
