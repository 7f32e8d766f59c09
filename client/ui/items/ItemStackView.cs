using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>A stack as a picture and a number: <c>new ItemStackView { defaultMode = ItemStackView.ViewMode.Required }</c>.</summary>
public class ItemStackView : SimpleItemView, IDataView<ItemStack>
{
    readonly NewestLoad _faces = new();
    readonly float _defaultFontSize;
    readonly Color _defaultFontColor;
    UIPrefabView? _prefabView;

    public enum ViewMode
    {
        /// <summary>"5".</summary>
        Amount = 0,

        /// <summary>Nothing but the picture.</summary>
        Icon = 1,

        /// <summary>"3/5", where 5 is needed; never "7/5".</summary>
        Required = 2,

        /// <summary>What the player has.</summary>
        Inventory = 3,

        /// <summary>"7/5": what the player has, and how much is needed.</summary>
        InventoryRequired = 4,

        /// <summary>"+5".</summary>
        ProfitAmount = 5,

        /// <summary>"5/20", where the player can hold 20. Only for currencies, also those of events.</summary>
        AmountWithLimit = 6,

        /// <summary>"−5", beside what one gets for it.</summary>
        Price = 7,
    }

    /// <inheritdoc cref="SimpleItemView(float, bool)"/>
    public ItemStackView(float size = 46, bool below = false) : base(size, below)
    {
        // Taken here, before anybody has changed them.
        (_defaultFontSize, _defaultFontColor) = (count!.label.FontSize, count.label.Color);
    }

    /// <inheritdoc cref="SimpleItemView(Image, LText)"/>
    protected ItemStackView(Image? icon, LText? count) : base(icon, count)
    {
        if (count != null)
            (_defaultFontSize, _defaultFontColor) = (count.label.FontSize, count.label.Color);
    }

    /// <summary>Comes and goes with the number.</summary>
    public SceneObject? countRoot { get; init; }

    /// <summary>Takes the second number of <see cref="ViewMode.InventoryRequired"/>.</summary>
    public LText? secondCount { get; init; }

    /// <summary>The stroke between the two numbers belongs to the first.</summary>
    public bool inverseTip { get; init; }

    public ViewMode defaultMode { get; init; }

    /// <summary>A single thing is counted, too.</summary>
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
            // A face speaks for itself.
            ShowCounter(ViewMode.Icon);
            Show(null);
            _faces.Show(this, App.Assets.LoadAsync<Sprite>(stack.avatar.GetAvatar().guid), Show).Forget();
            return;
        }
        ShowPicture(stack);
        ShowCounter(custom?.mode ?? defaultMode);
    }

    /// <summary>Shows a model from the world where the picture would be.</summary>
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

    /// <summary>Null where the stack is shown like the others.</summary>
    protected CustomViewMode? GetCustomMode(ItemStack stack)
    {
        foreach (var custom in modeByStackType)
            if (custom.stackType == stack.stackType)
                return custom;
        return null;
    }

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
        // What isn't needed has no picture among the needs.
        if (mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired && Data.amount <= 0)
            icon?.Object.Active = false;
        if (isVisible)
            ShowNumbers(mode);
    }

    void ShowNumbers(ViewMode mode)
    {
        int amount = Data.amount, owned = mode is ViewMode.Required or ViewMode.Inventory or ViewMode.InventoryRequired ? Inventory.InstanceReadonly.Count(Data) : 0;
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
