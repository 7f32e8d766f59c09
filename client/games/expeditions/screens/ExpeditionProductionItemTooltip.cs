/*
 * Stays inactive from construction until Show fills both labels, activates it and pops the bubble;
 * Hide only deactivates it, so the same bubble serves the next product.
 */
namespace Corvane.Gui.Games;

/// <summary>Describes the product of a workshop while the pointer is over its recipe.</summary>
public sealed class ExpeditionProductionItemTooltip : UIComponent
{
    readonly Label _header = Lettering.Plain("", 32), _description = Lettering.Sentence("", 26, Palette.Mocha).WrappedAt(420);
    readonly Bubble _bubble;

    public ExpeditionProductionItemTooltip()
    {
        _bubble = new(_header, _description) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
        Rect.Size = default;
        Object.Active = false;
        // Without this, the bubble could take the pointer from the recipe under it.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [_bubble];
    }

    public void Show(ItemStack product)
    {
        _header.Localized(product.GetName());
        // Currencies get their text from a table keyed by type, other stacks supply their own.
        _description.Localized(product.stackType == StackType.Currency ? GlobalKeys.CurrencyDesc[product.currencyType] : product.GetDescription());
        Object.Active = true;
        _bubble.Pop();
    }

    public void Hide() => Object.Active = false;
}
