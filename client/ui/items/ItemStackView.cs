namespace Corvane.Gui;

/// <summary>Shows the picture of an item stack with a number: <c>new ItemStackView { defaultMode = ItemStackView.ViewMode.Required }</c>.</summary>
public partial class ItemStackView : SimpleItemView, IDataView<ItemStack>
{
    /// <summary>The style of the number for stacks without a style of their own in <see cref="modeByStackType"/>.</summary>
    readonly float _defaultFontSize;
    readonly Color _defaultFontColor;

    /// <inheritdoc cref="SimpleItemView(float, bool)"/>
    public ItemStackView(float size = 46, bool below = false) : base(size, below) =>
        (_defaultFontSize, _defaultFontColor) = (count.label.FontSize, count.label.Color);

    /// <inheritdoc cref="SimpleItemView(Image, LText)"/>
    protected ItemStackView(Image icon, LText count) : base(icon, count) =>
        (_defaultFontSize, _defaultFontColor) = (count.label.FontSize, count.label.Color);

    /// <summary>What the number tells. With <see cref="ViewMode.Icon"/>, there is none.</summary>
    public enum ViewMode
    {
        Amount = 0,
        Icon = 1,

        /// <summary>The owned and the required amount, such as "3/5". The first number is never higher than the second.</summary>
        Required = 2,

        /// <summary>The amount that the player owns.</summary>
        Inventory = 3,

        /// <summary>The owned and the required amount. The first number can be higher than the second, as in "7/5".</summary>
        InventoryRequired = 4,

        /// <summary>The amount as a gain, such as "+5".</summary>
        ProfitAmount = 5,

        /// <summary>The amount and the maximum that the player can own, such as "5/20". Works only for currencies and event items.</summary>
        AmountWithLimit = 6,

        /// <summary>The amount as a price, such as "−5".</summary>
        Price = 7,
    }

    public ViewMode defaultMode { get; init; }

    /// <summary>How stacks of certain types are shown, if not in the <see cref="defaultMode"/>.</summary>
    public IReadOnlyList<CustomViewMode> modeByStackType { get; init; } = [];

    /// <summary>Whether the number is also shown if the amount is 1.</summary>
    public bool showSingleItemCounter { get; init; } = true;

    /// <summary>An object that is hidden together with the number, such as its background.</summary>
    public SceneObject? countRoot { get; init; }

    /// <summary>Shows the required amount in <see cref="ViewMode.InventoryRequired"/>. If it is null, <c>count</c> shows both amounts.</summary>
    public LText? secondCount { get; init; }

    /// <summary>Whether the slash between the two texts belongs to the first one, as in "7/" and "5". Otherwise they are "7" and "/5".</summary>
    public bool inverseTip { get; init; }

    /// <summary>Shows the name of the item.</summary>
    public LText? name { get; init; }

    public ItemStack Data { get; private set; }

    public virtual void SetData(ItemStack stack)
    {
        Data = stack;
        name?.text = stack.GetName();
        var custom = GetCustomMode(stack);
        count.label.FontSize = custom?.fontSize ?? _defaultFontSize;
        count.label.Color = custom?.fontColor ?? _defaultFontColor;
        // Avatars never have a number.
        var mode = stack.stackType == StackType.AvatarItem ? ViewMode.Icon : custom?.mode ?? defaultMode;
        // In these modes, the stack is what the player needs. If that is nothing, the picture is hidden.
        bool isRequirement = mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired;
        icon.Object.Active = stack.stackType != StackType.Nothing && (stack.amount > 0 || !isRequirement);
        ShowPicture(stack);
        ShowCounter(mode);
    }

    /// <summary>Returns how stacks of this type are shown, or null if they are shown in the default way.</summary>
    protected CustomViewMode? GetCustomMode(ItemStack stack) => modeByStackType.FirstOrDefault(custom => custom.stackType == stack.stackType);

    void ShowCounter(ViewMode mode)
    {
        bool isVisible = mode != ViewMode.Icon && (showSingleItemCounter || Data.amount > 1);
        countRoot?.Active = isVisible;
        count.Object.Active = isVisible;
        secondCount?.Object.Active = isVisible && mode == ViewMode.InventoryRequired;
        if (!isVisible)
            return;
        count.text = GetCounterText(mode, Data.amount);
        secondCount?.text = inverseTip ? Data.amount : GlobalKeys.RelativeTip[Data.amount];
    }

    LString GetCounterText(ViewMode mode, int amount) => mode switch
    {
        ViewMode.Required => GlobalKeys.Relative[Math.Min(CountOwned(), amount), amount],
        ViewMode.Inventory => CountOwned(),
        ViewMode.InventoryRequired when secondCount != null => inverseTip ? GlobalKeys.RelativeTipInverse[CountOwned()] : CountOwned(),
        ViewMode.InventoryRequired => GlobalKeys.Relative[CountOwned(), amount],
        ViewMode.ProfitAmount => GlobalKeys.PlusValue[amount],
        ViewMode.Price => GlobalKeys.MinusValue[amount],
        ViewMode.AmountWithLimit when Data.GetLimit().amount is < int.MaxValue and var limit => GlobalKeys.Relative[amount, limit],
        _ => amount,
    };

    int CountOwned() => Inventory.InstanceReadonly.Count(Data);
}
