namespace Corvane.Gui;

// Shows the number beside or below the picture of a stack. It can consist of two texts.
public partial class ItemStackView
{
    /// <summary>What the number tells. The examples are for a stack of 5 items, of which the player owns 7.</summary>
    public enum ViewMode
    {
        Amount = 0, // "5"
        Icon = 1, // No number.
        Required = 2, // "5/5": like InventoryRequired, but the first number is never higher than the second.
        Inventory = 3, // "7"
        InventoryRequired = 4, // "7/5"
        ProfitAmount = 5, // "+5"
        AmountWithLimit = 6, // "5/20" if the amount grows automatically up to 20, "5" if there is no limit. Only for currencies and event items.
        Price = 7, // "−5"
    }

    /// <summary>Whether the number is also shown if the amount is 1.</summary>
    public bool showSingleItemCounter { get; init; } = true;

    /// <summary>An object that is hidden together with the number, such as its background.</summary>
    public SceneObject? countRoot { get; init; }

    /// <summary>The text for the required amount in <see cref="ViewMode.InventoryRequired"/>. Null if a single text shows both amounts.</summary>
    public LText? secondCount { get; init; }

    /// <summary>Whether the slash belongs to the first of two texts, and has its style: "7/" and "5". Otherwise, they are "7" and "/5".</summary>
    public bool inverseTip { get; init; }

    void ShowNumber(ItemStack stack, ViewMode mode)
    {
        bool isVisible = mode != ViewMode.Icon && (showSingleItemCounter || stack.amount > 1);
        countRoot?.Active = isVisible;
        count.Object.Active = isVisible;
        secondCount?.Object.Active = isVisible && mode == ViewMode.InventoryRequired;
        if (!isVisible)
            return;
        if (mode == ViewMode.InventoryRequired && secondCount != null)
            ShowSeparately(secondCount, CountOwned(stack), stack.amount);
        else
            count.text = GetText(stack, mode);
    }

    void ShowSeparately(LText second, int owned, int required)
    {
        count.text = inverseTip ? GlobalKeys.RelativeTipInverse[owned] : owned;
        second.text = inverseTip ? required : GlobalKeys.RelativeTip[required];
    }

    static LString GetText(ItemStack stack, ViewMode mode) => mode switch
    {
        ViewMode.Required => GlobalKeys.Relative[Math.Min(CountOwned(stack), stack.amount), stack.amount],
        ViewMode.Inventory => CountOwned(stack),
        ViewMode.InventoryRequired => GlobalKeys.Relative[CountOwned(stack), stack.amount],
        ViewMode.ProfitAmount => GlobalKeys.PlusValue[stack.amount],
        ViewMode.Price => GlobalKeys.MinusValue[stack.amount],
        ViewMode.AmountWithLimit when stack.GetLimit().amount is < int.MaxValue and var limit => GlobalKeys.Relative[stack.amount, limit],
        _ => stack.amount,
    };

    static int CountOwned(ItemStack stack) => Inventory.InstanceReadonly.Count(stack);
}
