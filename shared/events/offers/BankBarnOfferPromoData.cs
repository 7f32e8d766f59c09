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
