using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows the items that the player has found on expeditions, in the pockets of a bag.</summary>
public sealed class ExpeditionInventoryScreen : UIScreen, IScreenSetup
{
    const int Columns = 4, Rows = 2;

    static readonly Lkey Header = "In the bag", placeholder = "Nothing yet. What you find on the way goes in here.";

    readonly Grid _grid = new()
    {
        CellSize = ExpeditionPocketView.Size,
        Columns = Columns,
        Align = new(.5f, 1),
        FitsHeight = true,
        Padding = new(0, 14, 0, 24)
    };
    readonly SimpleList _list;
    readonly ScrollView _scroll;
    readonly Label _placeholder = Lettering.Plain("", 40, Palette.White).Localized(placeholder).Centred();
    readonly ExpeditionItemTooltip _itemTooltip = new();
    ItemStack[] _items = [];

    public ExpeditionInventoryScreen()
    {
        _list = new() { prefab = () => new ExpeditionPocketView(), With = [_grid] };
        _list.OnClickItem = index => _itemTooltip.Show(_list.Children[index].Rect, _items[index]);
        _scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _list.Rect };
        var bag = new Panel { With = [new ShapeImage { Shape = new BackpackShape(Tone.Berry) }] };
        bag.Add(
            _scroll.In(Anchor.Fill, new(50, 52, 50, 44)),
            _placeholder.Sized(940, 200).In(Anchor.Center),
            new TitleBoard("", 52, 400).Localized(Header).On(Anchor.Top),
            RoundButton.Close(Close).In(Anchor.TopRight, new(0, -20, -12, 0)));
        Children = [bag.Sized(1180, 790).In(Anchor.Center), _itemTooltip];
        SubscribeWhenActive(Refresh).To<Expeditions>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.PopupFade;

    public Task Setup()
    {
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>Shows the items that exist on all expeditions, and those of the current one. Scrolls to the top, because their order can change.</summary>
    void Refresh()
    {
        var inventory = Inventory.InstanceReadonly;
        var items = inventory.GetItems<ExpeditionCommonItemData>();
        if (ExpeditionSystem.Here is { } expedition)
            items = items.Concat(inventory.GetExpeditionItems(expedition.Data));
        _items = [.. items.OrderByDescending(item => item.amount)];
        // With a smaller gap, the top of a third row is visible and shows that the list can be scrolled.
        _grid.Gap = new(24, _items.Length > Columns * Rows ? 10 : 30);
        _list.SetData(_items);
        _scroll.Value = new(0, 1);
        _placeholder.Object.Active = _items.Length == 0;
    }
}
