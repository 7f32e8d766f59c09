namespace Corvane.Gui.Events;

/// <summary>The icon of an item, and its amount in a bank offer. Hidden if the offer doesn't contain the item.</summary>
public sealed class PromoSpecificStackRenderer : PromoBlockRenderer
{
    readonly ItemStack _stack;
    readonly Label _count = Lettering.Plain("", 54);

    /// <param name="stack">The item. Its amount is ignored, because the block shows the amount in the offer.</param>
    public PromoSpecificStackRenderer(ItemStack stack)
    {
        _stack = stack;
        With = [(WellShape.Butter with { Radius = 28 }).Drawn(), new Row { Gap = 18, Align = new(.5f) }];
        Children = [Icons.Inline(stack.GetIcon(), 170), _count];
    }

    protected override void Show(PromoView.Data data)
    {
        var part = (data.promo?.Data as BankOfferPromoData)?.Items.Get(_stack.itemId) ?? default;
        Object.Active = part.Exists;
        _count.Localized(GlobalKeys.XValueMerged[part.Amount]);
    }
}
