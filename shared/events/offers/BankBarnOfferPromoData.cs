using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the materials that the player needs to enlarge the barn.</summary>
public class BankBarnOfferPromoData : BankOfferPromoData
{
    /// <summary>The amount of each material that the offer contains.</summary>
    public int barnMaterialsCount;

    /// <summary>The barn levels for which the offer is available, including both bounds. Levels count from 1.</summary>
    public RangeInt barnLevel;

    public override bool CanBuyRepeatedly => false;
    public override Type ProgressType => typeof(BankBarnOfferPromoProgress);

    /// <summary>The configured items and the materials for the barn's next level.</summary>
    public override IEnumerable<ItemStackPromo> Items
    {
        get
        {
            var nextLevel = GlobalConfigs.Instance.storage.At(Inventory.InstanceReadonly.storageLevel + 1);
            var materials = nextLevel?.cost ?? [];
            return items.Concat(materials.Select(stack => new ItemStackPromo { item = stack.WithAmount(barnMaterialsCount) }));
        }
    }

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + Requirement.StorageLevel(barnLevel);
}

/// <summary>The player's progress in an offer of barn materials. After a purchase, the offer is hidden until the player has enlarged the barn.</summary>
public class BankBarnOfferPromoProgress : BankOfferPromoProgress, IServerEventObserver<Inventory.UpgradeStorageEvent>,
    IServerEventObserver<SeasonPass.SeasonFinishedEvent>
{
    /// <summary>The barn level, counted from 0, below which the offer is hidden. A purchase sets it to the barn's next level.</summary>
    public int lastBoughtStorageLevel { get; internal set; }

    /// <summary>Whether the barn has become too large for the offer.</summary>
    public bool NeedComplete => Data is BankBarnOfferPromoData { barnLevel: var range } && StorageLevel + 1 > range.max;

    public bool IsActive => IsRunning && !Hidden;

    public override bool CanComplete => completed || NeedComplete;

    public override bool IsUnneeded => StorageLevel < lastBoughtStorageLevel;

    /// <summary>Whether the offer should be shown again: once on each day on which the player logs in.</summary>
    public override bool NeedToShow =>
        Data.showPromoDialog && shown.Day(Duration.Zero) < Status.InstanceReadonly.lastAuth.Day(Duration.Zero);

    /// <summary>Whether the offer has started and its time isn't up. It can still be hidden.</summary>
    bool IsRunning => !started.IsNull && !EndTime.Passed;

    /// <summary>The barn's level, counted from 0. The levels in <see cref="BankBarnOfferPromoData.barnLevel"/> count from 1.</summary>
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
