using Corvane.Events;
using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>The shelves of an event's shop, with all offers.</summary>
public sealed class EventShopRenderer : WalletBlockRenderer
{
    const int Rows = 2;

    /// <summary>The distances from the top of the block to the shelves, in UI units.</summary>
    static readonly float[] Boards = [270, 270 + EventShopItemView.Height];

    readonly TitleBoard _header;
    readonly Bubble _words;
    readonly Label _desc = Lettering.Sentence("", 30).WrappedAt(172);
    readonly Grid _grid = new() { CellSize = new(EventShopItemView.Width, EventShopItemView.Height) };
    readonly SimpleList<EventShopItemView, EventShopItemView.Data> _list;
    readonly ScrollView _scroll;
    readonly int _columns;
    IEventWithShopBehavior? _eventBehavior;

    /// <param name="left">The width of the area on the left that stays free for other content, such as the shopkeeper.</param>
    public EventShopRenderer(TitleBoard header, float width, float left)
    {
        _header = header;
        _columns = (int)((width - left) / EventShopItemView.Width);
        _list = new(() => new()) { container = new Panel { With = [_grid] } };
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _list.container.Rect };
        _words = new(_desc) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(24, 18) };
        Rect.Size = new(width, 772);
        With = [new ShapeImage { Shape = new ShelfShape(Boards), TakesPointers = false }];
        this.Add(_scroll.At(left, 0, width - left, 772), _words.At(212, 44), Tooltip);
    }

    public IEnumerable<EventShopItemView> Items => _list.Elements;
    public ItemStackTooltip Tooltip { get; } = new();

    /// <summary>The player's amounts of the currencies that only this shop accepts.</summary>
    public ItemStackList PlayerShopCurrencies { get; } =
        new(() => new ItemStackView(56)) { container = new Panel { With = [new Row { Gap = 18, Align = new(1, .5f), FitsWidth = true, FitsHeight = true }] } };

    public override Task Setup(PromoView.Data data) => Setup(data.promo as IEventWithShopBehavior);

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

    /// <summary>Updates the offers. They are sorted only when the shop opens: first those that can be bought, then locked ones, then sold-out ones.</summary>
    public override void UpdateView()
    {
        if (_eventBehavior is not { ShopProgress.EventShop: { } shop } behavior)
            return;
        PlayerShopCurrencies.SetData(behavior.ShopCurrencies);
        var offers = shop.GetShopItems()
            .Select(offer => new EventShopItemView.Data(offer, behavior, index => OnBuyItem(index).Forget()))
            .ToDictionary(offer => offer.Index);
        int[] order = _list.itemsCount == offers.Count
            ? [.. _list.Elements.Select(view => view.ItemIndex)]
            : [.. offers.Values.OrderBy(offer => offer.IsSoldOut).ThenBy(offer => offer.Requirement != null).Select(offer => offer.Index)];
        _grid.Columns = Math.Max(_columns, (order.Length + Rows - 1) / Rows);
        _list.SetData(order.Select(index => offers[index]));
    }

    /// <summary>Closes all screens if the player has bought a decoration or a skin, so that the player can use it.</summary>
    async Task OnBuyItem(int index)
    {
        // The shop may have closed while the player looked at the purchased items.
        if (IsDestroyed || _eventBehavior?.ShopProgress is not { } progress)
            return;
        await .5f;
        var item = progress.EventShop.GetShopItem(index).item.item;
        if (item.stackType is not (StackType.FarmDecor or StackType.CitySlotSkin))
            return;
        await ScreenController.LeaveFor(() =>
        {
            if (item.stackType == StackType.FarmDecor)
                UserGlobal.ShowDecorWarningTooltip(item.decorData);
            return Task.CompletedTask;
        });
    }
}
