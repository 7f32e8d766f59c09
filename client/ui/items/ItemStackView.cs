namespace Corvane.Gui;

/// <summary>Shows an item stack as an icon with a number: <c>new ItemStackView { defaultMode = ItemStackView.ViewMode.Required }</c>.</summary>
public class ItemStackView : SimpleItemView, IDataView<ItemStack>
{
    readonly NewestLoad _faces = new();
    readonly float _defaultFontSize;
    readonly Color _defaultFontColor;
    UIPrefabView? _prefabView;

    public enum ViewMode
    {
        /// <summary>The amount of the stack, such as "5".</summary>
        Amount = 0,

        /// <summary>Only the icon, without a number.</summary>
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

    /// <inheritdoc cref="SimpleItemView(float, bool)"/>
    public ItemStackView(float size = 46, bool below = false) : base(size, below)
    {
        // The default style, for stacks without a custom one.
        (_defaultFontSize, _defaultFontColor) = (count!.label.FontSize, count.label.Color);
    }

    /// <inheritdoc cref="SimpleItemView(Image, LText)"/>
    protected ItemStackView(Image? icon, LText? count) : base(icon, count)
    {
        if (count != null)
            (_defaultFontSize, _defaultFontColor) = (count.label.FontSize, count.label.Color);
    }

    /// <summary>The object that contains the number. It is hidden while no number is shown.</summary>
    public SceneObject? countRoot { get; init; }

    /// <summary>The text for the required amount in <see cref="ViewMode.InventoryRequired"/>. If it is null, <c>count</c> shows both amounts.</summary>
    public LText? secondCount { get; init; }

    /// <summary>Whether the slash in "3/5" is part of the text for the owned amount. Otherwise it is part of <see cref="secondCount"/>.</summary>
    public bool inverseTip { get; init; }

    public ViewMode defaultMode { get; init; }

    /// <summary>Whether the number is also shown if the amount is 1.</summary>
    public bool showSingleItemCounter { get; init; } = true;

    public IReadOnlyList<CustomViewMode> modeByStackType { get; init; } = [];

    public LText? name { get; init; }

    public ItemStack Data { get; private set; }

    public virtual void SetData(ItemStack stack)
    {
        Data = stack;
        _faces.Cancel();
        var custom = GetCustomMode(stack);
        count?.label.FontSize = custom?.fontSize ?? _defaultFontSize;
        count?.label.Color = custom?.fontColor ?? _defaultFontColor;
        name?.text = stack.GetName();
        icon?.Object.Active = stack.stackType != StackType.Nothing;
        if (stack.stackType == StackType.AvatarItem)
        {
            // Avatars are shown without a number.
            ShowCounter(ViewMode.Icon);
            Show(null);
            _faces.Show(this, App.Assets.LoadAsync<Sprite>(stack.avatar.GetAvatar().guid), Show).Forget();
            return;
        }
        ShowPicture(stack);
        ShowCounter(custom?.mode ?? defaultMode);
    }

    /// <summary>Shows a model of the game world instead of the icon.</summary>
    public virtual void SetPrefabView(AssetReferenceGameObject? reference)
    {
        if (icon == null)
            return;
        if (!reference.IsNull())
        {
            _prefabView ??= icon.Object.AddChild(new UIPrefabView { Object = { Name = "pr-v" }, Rect = { Anchor = Anchor.Fill, Margins = 0 } });
            _prefabView.Set(reference!, autoSize: true);
        }
        icon.Enabled = false;
    }

    /// <summary>Returns the custom number format and font for stacks of this type. Null means the default.</summary>
    protected CustomViewMode? GetCustomMode(ItemStack stack) => modeByStackType.FirstOrDefault(custom => custom.stackType == stack.stackType);

    void ShowPicture(ItemStack stack)
    {
        var sprite = stack.GetIconSprite();
        if (sprite == null && GetModel(stack) is { } model)
            SetPrefabView(model);
        else
            Show(sprite);
    }

    static AssetReferenceGameObject? GetModel(ItemStack stack) => stack.stackType switch
    {
        StackType.SurpriseDecorSlot => stack.surpriseDecor.uiView,
        StackType.CitySlotSkin => stack.citySlotSkin.view,
        StackType.FarmDecor => stack.decorData.view,
        _ => null,
    };

    void Show(Sprite? sprite)
    {
        _prefabView?.Clear();
        icon?.Show(sprite);
    }

    void ShowCounter(ViewMode mode)
    {
        bool isVisible = mode != ViewMode.Icon && (showSingleItemCounter || Data.amount > 1);
        countRoot?.Active = isVisible;
        count?.Object.Active = isVisible;
        secondCount?.Object.Active = isVisible && mode == ViewMode.InventoryRequired;
        // Stacks with a required amount of 0 have no icon.
        if (mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired && Data.amount <= 0)
            icon?.Object.Active = false;
        if (isVisible)
            ShowNumbers(mode);
    }

    void ShowNumbers(ViewMode mode)
    {
        int amount = Data.amount,
            owned = mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired ? Inventory.InstanceReadonly.Count(Data) : 0;
        bool isSplit = mode == ViewMode.InventoryRequired && secondCount != null;
        count?.text = mode switch
        {
            ViewMode.Required => GlobalKeys.Relative[Math.Min(owned, amount), amount],
            ViewMode.Inventory => owned,
            ViewMode.InventoryRequired when isSplit => inverseTip ? GlobalKeys.RelativeTipInverse[owned] : owned,
            ViewMode.InventoryRequired => GlobalKeys.Relative[owned, amount],
            ViewMode.ProfitAmount => GlobalKeys.PlusValue[amount],
            ViewMode.Price => GlobalKeys.MinusValue[amount],
            ViewMode.AmountWithLimit when Data.GetLimit().amount is < int.MaxValue and var limit => GlobalKeys.Relative[amount, limit],
            _ => amount,
        };
        if (isSplit)
            secondCount!.text = inverseTip ? amount : GlobalKeys.RelativeTip[amount];
    }
}
