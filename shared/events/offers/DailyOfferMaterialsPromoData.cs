using Corvane.Modules;

namespace Corvane;

/// <summary>Sells a new bundle of materials each day, first of all what the next houses lack.</summary>
public class DailyOfferMaterialsPromoData : BankOfferPromoData
{
    /// <summary>What may be in the bundle, in the order in which it is shown.</summary>
    public ItemData[] allowedItems = [];

    public int maxItemsTotalCount;
    public int maxCountPerItem;

    public override Type ProgressType => typeof(DailyOfferMaterialsPromoProgress);
    public override bool CanBuyRepeatedly => true;

    /// <summary>The bundle of the day; nothing while the offer doesn't run.</summary>
    public override IEnumerable<ItemStackPromo> Items => Promotions.InstanceReadonly.progress[this] is DailyOfferMaterialsPromoProgress running
        ? running.Items.Select(entry => new ItemStackPromo { item = ItemStack.Item((ItemData)entry.Key, entry.Value) })
        : [];

    /// <summary>Nobody pays for a bundle that is gone.</summary>
    public override bool Purchase() => Items.Any() && base.Purchase();
}
