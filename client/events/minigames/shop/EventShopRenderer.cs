using Corvane.Events;
using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>The shelves of an event's shop, with all offers. To their left, the shopkeeper says what the shop is about.</summary>
public sealed class EventShopRenderer : WalletBlockRenderer
{
    const int Rows = 2;

    /// <summary>The height of all rows and the space below them.</summary>
    const float Height = Rows * EventShopItemView.Height + 20;

    readonly TitleBoard _header;
    readonly Label _desc = Lettering.Sentence("", 30).WrappedAt(172);
    readonly SimpleList<EventShopItemView, EventShopItemView.Data> _list;
    readonly Grid _grid = new() { CellSize = new(EventShopItemView.Width, EventShopItemView.Height) };
    readonly ScrollView _scroll;

    /// <summary>The number of offers in each row that are visible without scrolling.</summary>
    readonly int _visibleColumns;

    IEventWithShopBehavior? _eventBehavior;

    /// <param name="keeper">The icon of the shopkeeper.</param>
    /// <param name="left">The width of the area to the left of the shelves. Below the shopkeeper, it is free for other content.</param>
    public EventShopRenderer(TitleBoard header, string keeper, float width, float left)
    {
        _header = header;
        _visibleColumns = (int)((width - left) / EventShopItemView.Width);
        _list = new(() => new()) { container = new Panel { With = [_grid] } };
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _list.container.Rect };
        var words = new Bubble(_desc) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(24, 18) };
        var shelves = new ShelfShape([EventShopItemView.ShelfY, EventShopItemView.Height + EventShopItemView.ShelfY]);
        Rect.Size = new(width, Height);
        With = [new ShapeImage { Shape = shelves, TakesPointers = false }];
        this.Add(_scroll.At(left, 0, width - left, Height), words.At(212, 44), Tooltip, Icons.Image(keeper, 236).Around(112, 156));
    }

    public IEnumerable<EventShopItemView> Items => _list.Elements;
    public ItemStackTooltip Tooltip { get; } = new();

    /// <summary>The player's amounts of the currencies that only this shop accepts. The screen adds them beside its other counters.</summary>
    public ItemStackList PlayerShopCurrencies { get; } =
        new(() => new ItemStackView(56)) { container = new Panel { With = [new Row { Gap = 18, Align = new(1, .5f), FitsWidth = true, FitsHeight = true }] } };

    public override Task Setup(PromoView.Data data) => Setup(data.promo as IEventWithShopBehavior);

    /// <summary>Opens the shop of an event. Null hides it.</summary>
    public Task Setup(IEventWithShopBehavior? behavior)
    {
        _eventBehavior = behavior;
        Object.Active = behavior != null;
        if (behavior == null)
            return Task.CompletedTask;
        _header.Localized(behavior.ShopData.header);
        _desc.Localized(behavior.ShopData.desc);
        _list.Clear();
        UpdateView();
        _scroll.Value = new(0, 1);
        return Task.CompletedTask;
    }

    /// <summary>Updates the offers. They keep their places while the shop is open, even when one of them is sold out.</summary>
    public override void UpdateView()
    {
        if (_eventBehavior is not { ShopProgress.EventShop: { } shop } behavior)
            return;
        PlayerShopCurrencies.SetData(behavior.ShopCurrencies);
        EventShopItemView.Data[] offers =
            [.. shop.GetShopItems().Select(offer => new EventShopItemView.Data(offer, behavior, index => OnBuyItem(index).Forget()))];
        _grid.Columns = Math.Max(_visibleColumns, (offers.Length + Rows - 1) / Rows);
        // When the shop opens, the list is empty. Offers that can be bought then come first, and sold-out ones last.
        _list.SetData(_list.itemsCount == 0
            ? offers.OrderBy(offer => offer.IsSoldOut).ThenBy(offer => offer.Requirement != null)
            : [.. _list.Elements.Select(view => offers[view.ItemIndex])]);
    }

    /// <summary>Called when the player has seen a purchased item. Closes all screens after a decoration or a skin, so that the player can use it.</summary>
    async Task OnBuyItem(int index)
    {
        // The event may have ended in the meantime.
        if (IsDestroyed || _eventBehavior?.ShopProgress is not { } progress)
            return;
        var item = progress.EventShop.GetShopItem(index).item.item;
        if (item.stackType is not (StackType.FarmDecor or StackType.CitySlotSkin))
            return;
        // The player sees the shop for a moment before it closes, too.
        await .5f;
        await ScreenController.LeaveFor(() =>
        {
            if (item.stackType == StackType.FarmDecor)
                UserGlobal.ShowDecorWarningTooltip(item.decorData);
            return Task.CompletedTask;
        });
    }
}
