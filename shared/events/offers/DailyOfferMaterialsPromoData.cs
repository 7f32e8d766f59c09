using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of building materials that change every day. It prefers materials that the player's next buildings need.</summary>
public class DailyOfferMaterialsPromoData : BankOfferPromoData
{
    /// <summary>The materials that the offer can contain.</summary>
    public ItemData[] allowedItems = [];

    public int maxItemsTotalCount;
    public int maxCountPerItem;

    public override Type ProgressType => typeof(DailyOfferMaterialsPromoProgress);
    public override bool CanBuyRepeatedly => true;

    /// <summary>The current selection of materials. Empty while the offer isn't running.</summary>
    public override IEnumerable<ItemStackPromo> Items => Promotions.InstanceReadonly.progress[this] is DailyOfferMaterialsPromoProgress running
        ? running.Items.Select(entry => new ItemStackPromo { item = ItemStack.Item((ItemData)entry.Key, entry.Value) })
        : [];

    /// <inheritdoc/>
    /// <remarks>Returns false while the offer isn't running: <see cref="Items"/> is then empty, and the player would pay for nothing.</remarks>
    public override bool Purchase() => Items.Any() && base.Purchase();
}
