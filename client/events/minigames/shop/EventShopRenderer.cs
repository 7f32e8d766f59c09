using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The shop of an event: shelves with all offers and, to their left, a shopkeeper who says what the shop is about.</summary>
public sealed class EventShopRenderer : WalletBlockRenderer
{
    const int Rows = 2;
    const float SpaceBelowRows = 20;

    readonly TitleBoard _header;
    readonly Label _desc = Lettering.Sentence("", 30).WrappedAt(172);
    readonly SimpleList<EventShopItemView, EventShopItemView.Data> _list;
    readonly Grid _grid = new() { CellSize = new(EventShopItemView.Width, EventShopItemView.Height) };
    readonly ScrollView _scroll;
    readonly int _visibleColumns;
    IEventWithShopBehavior? _eventBehavior;
    int[]? _offerOrder;

    /// <param name="left">The width of the area to the left of the shelves. Below the shopkeeper, it is free for other content.</param>
    public EventShopRenderer(TitleBoard header, string keeperIcon, float width, float left)
    {
        _header = header;
        _visibleColumns = (int)((width - left) / EventShopItemView.Width);
        _list = new(() => new()) { container = new Panel { With = [_grid] } };
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _list.container.Rect };
        var shopkeeper = Icons.Image(keeperIcon, 236).At(-6, 38);
        var bubble = new Bubble(_desc) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(24, 18) }.At(left / 2, 44);
        Rect.Size = new(width, Rows * EventShopItemView.Height + SpaceBelowRows);
        With = [new ShelfShape([EventShopItemView.ShelfY, EventShopItemView.Height + EventShopItemView.ShelfY]).Drawn()];
        Children = [_scroll.In(Anchor.Fill, new(left, 0, 0, 0)), bubble, Tooltip, shopkeeper];
    }

    public IEnumerable<EventShopItemView> Items => _list.Elements;
    public ItemStackTooltip Tooltip { get; } = new();

    /// <summary>The player's amounts of the currencies that only this shop accepts. The screen adds them beside its other counters.</summary>
    public ItemStackList PlayerShopCurrencies { get; } =
        new(() => new ItemStackView(56)) { container = new Panel { With = [new Row { Gap = 18, Align = new(1, .5f), FitsWidth = true, FitsHeight = true }] } };

    /// <summary>Opens the shop of an event. Null hides it.</summary>
    public void Setup(IEventWithShopBehavior? behavior)
    {
        _eventBehavior = behavior;
        Object.Active = behavior != null;
        if (behavior == null)
            return;
        _header.Localized(behavior.ShopData.header);
        _desc.Localized(behavior.ShopData.desc);
        _list.Clear();
        _offerOrder = null;
        UpdateView();
        _scroll.Value = new(0, 1);
    }

    /// <summary>Updates the offers. Their number and their places stay the same while the shop is open, even when one of them is sold out.</summary>
    public override void UpdateView()
    {
        if (_eventBehavior is not { ShopProgress.EventShop: { } shop } behavior)
            return;
        PlayerShopCurrencies.SetData(behavior.ShopCurrencies);
        EventShopItemView.Data[] offers =
            [.. shop.GetShopItems().Select(offer => new EventShopItemView.Data(offer, behavior, index => OnBuyItem(index).Forget()))];
        _grid.Columns = Math.Max(_visibleColumns, (offers.Length + Rows - 1) / Rows);
        _offerOrder ??= [.. Enumerable.Range(0, offers.Length).OrderBy(i => offers[i].IsSoldOut).ThenBy(i => offers[i].Requirement != null)];
        _list.SetData(_offerOrder.Select(i => offers[i]));
    }

    protected override void Show(PromoView.Data data) => Setup(data.promo as IEventWithShopBehavior);

    /// <summary>Called when the player has seen a purchased item. The event may have ended in the meantime.</summary>
    async Task OnBuyItem(int offerIndex)
    {
        if (!IsDestroyed && _eventBehavior?.ShopProgress is { } progress)
            await NewItemGuide.LeadTo(progress.EventShop.GetShopItem(offerIndex).item.item);
    }
}
