using Corvane.Modules;

namespace Corvane;

/// <summary>Sells what the next larger barn needs.</summary>
public class BankBarnOfferPromoData : BankOfferPromoData
{
    /// <summary>Of each material.</summary>
    public int barnMaterialsCount;

    /// <summary>Barns that it is for; the first one is 1.</summary>
    public RangeInt barnLevel;

    public override bool CanBuyRepeatedly => false;
    public override Type ProgressType => typeof(BankBarnOfferPromoProgress);

    public override IEnumerable<ItemStackPromo> Items => items.Concat(
        (GlobalConfigs.Instance.storage.At(Inventory.InstanceReadonly.storageLevel + 1)?.cost ?? [])
        .Select(stack => new ItemStackPromo { item = stack.WithAmount(barnMaterialsCount) }));

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + Requirement.StorageLevel(barnLevel);
}

/// <summary>Progress with such an offer. Once bought it hides until the barn has grown, and then runs again.</summary>
public class BankBarnOfferPromoProgress : BankOfferPromoProgress, IServerEventObserver<Inventory.UpgradeStorageEvent>,
    IServerEventObserver<SeasonPass.SeasonFinishedEvent>
{
    /// <summary>Shown again from this barn on.</summary>
    public int lastBoughtStorageLevel { get; internal set; }

    /// <summary>The barn has outgrown it.</summary>
    public bool NeedComplete => Data is BankBarnOfferPromoData { barnLevel: var range } && StorageLevel >= range.max;

    public bool IsActive => !started.IsNull && !EndTime.Passed && !Hidden;

    public override bool CanComplete => completed || NeedComplete;

    public override bool IsUnneeded => StorageLevel < lastBoughtStorageLevel;

    /// <summary>Once on each day of play.</summary>
    public override bool NeedToShow =>
        Data.showPromoDialog && shown.Day(Duration.Zero) < Status.InstanceReadonly.lastAuth.Day(Duration.Zero);

    static int StorageLevel => Inventory.InstanceReadonly.storageLevel;

    public override bool OnOfferPurchase()
    {
        lastBoughtStorageLevel = StorageLevel + 1;
        started = Timestamp.Null;
        return true;
    }

    public virtual bool Event(Inventory.UpgradeStorageEvent data)
    {
        if (NeedComplete)
        {
            completed = true;
            return true;
        }
        if (!HasTimeout || !started.IsNull && !EndTime.Passed)
            return false;
        started = Timestamp.Now;
        return true;
    }

    /// <summary>With its season a larger barn goes, so there is a need again.</summary>
    public virtual bool Event(SeasonPass.SeasonFinishedEvent data)
    {
        if (IsActive || SeasonPass.InstanceReadonly.progress is not { } season || !season.IsPerkReceived(PerkType.StorageLimit))
            return false;
        lastBoughtStorageLevel = 0;
        started = shown = Timestamp.Now;
        return true;
    }
}
