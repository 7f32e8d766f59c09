using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the materials that the player needs to enlarge the barn to its next level. Not used at present.</summary>
public class BankBarnOfferPromoData : BankOfferPromoData
{
    /// <summary>The amount of each material in the offer, whatever amount the next level costs.</summary>
    public int barnMaterialsCount;

    /// <summary>The barn levels for which the offer is available, including both bounds. Levels count from 1.</summary>
    public RangeInt barnLevel;

    /// <summary>Always false, because a purchase hides the offer until the player has enlarged the barn.</summary>
    public override bool CanBuyRepeatedly => false;

    public override Type ProgressType => typeof(BankBarnOfferPromoProgress);

    /// <summary>The configured items, and the materials for the next level of the player's barn. At the highest level, there are no materials.</summary>
    public override IEnumerable<ItemStackPromo> Items => items.Concat(GetMaterials());

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + Requirement.StorageLevel(barnLevel);

    IEnumerable<ItemStackPromo> GetMaterials()
    {
        // Unlike barnLevel, storageLevel counts from 0, because it is an index into the configured levels.
        int nextLevel = Inventory.InstanceReadonly.storageLevel + 1;
        ItemStack[] materials = GlobalConfigs.Instance.storage.At(nextLevel)?.cost ?? [];
        return materials.Select(material => new ItemStackPromo { item = material.WithAmount(barnMaterialsCount) });
    }
}
