namespace Corvane.Gui;

/// <summary>Shows the picture of an item stack with a number: <c>new ItemStackView { defaultMode = ItemStackView.ViewMode.Required }</c>.</summary>
/// <remarks>Other parts show the picture (Picture), and the number in one of several modes (Number).</remarks>
public partial class ItemStackView : SimpleItemView, IDataView<ItemStack>
{
    // The number's own size and colour, read before the first stack is shown. modeByStackType can replace them for some types of stacks.
    float? _defaultFontSize;
    Color? _defaultFontColor;

    /// <inheritdoc cref="SimpleItemView(float, bool)"/>
    public ItemStackView(float size = 46, bool below = false) : base(size, below) { }

    /// <inheritdoc cref="SimpleItemView(Image, LText)"/>
    protected ItemStackView(Image icon, LText count) : base(icon, count) { }

    public ViewMode defaultMode { get; init; }

    /// <summary>How stacks of certain types are shown, if not in the <see cref="defaultMode"/>.</summary>
    public IReadOnlyList<CustomViewMode> modeByStackType { get; init; } = [];

    public LText? name { get; init; }

    public ItemStack Data { get; private set; }

    public virtual void SetData(ItemStack stack)
    {
        Data = stack;
        name?.text = stack.GetName();
        var custom = GetCustomMode(stack);
        _defaultFontSize ??= count.label.FontSize;
        _defaultFontColor ??= count.label.Color;
        count.label.FontSize = custom?.fontSize ?? _defaultFontSize.Value;
        count.label.Color = custom?.fontColor ?? _defaultFontColor.Value;
        // Stacks of avatars have no amount.
        var mode = stack.stackType == StackType.AvatarItem ? ViewMode.Icon : custom?.mode ?? defaultMode;
        // In these modes, the stack is what the player needs. If that is nothing, the picture is hidden.
        bool isRequirement = mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired;
        icon.Object.Active = stack.stackType != StackType.Nothing && (stack.amount > 0 || !isRequirement);
        ShowPicture(stack);
        ShowNumber(stack, mode);
    }

    /// <summary>Returns how stacks of this type are shown, or null if they are shown in the default way.</summary>
    protected CustomViewMode? GetCustomMode(ItemStack stack) => modeByStackType.FirstOrDefault(custom => custom.stackType == stack.stackType);
}
