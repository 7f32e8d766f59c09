using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows the items that the player has found on expeditions, in the pockets of a bag.</summary>
public sealed class ExpeditionInventoryScreen : UIScreen, IScreenSetup
{
    const int Columns = 4, Rows = 2;
    const float Width = 1180, Height = 790;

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
        var bag = new Panel
        {
            With = [new ShapeImage { Shape = new BackpackShape(Tone.Berry, BackpackShape.Layer.Bag) }],
            Rect = { Anchor = Anchor.Center with { Pivot = new(.5f) }, Size = new(Width, Height) }
        };
        _list = new() { prefab = () => new ExpeditionPocketView(), With = [_grid] };
        _scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _list.Rect };
        bag.Add(_scroll.At(50, 52, Width - 100, Height - 96), _placeholder.Around(Width / 2, Height / 2, Width - 240, 200));
        bag.Add(new TitleBoard("", 52, 400).Localized(Header).Around(Width / 2, 0), RoundButton.Close(Close).At(Width - 60, -20));
        _list.OnClickItem = index => _itemTooltip.Show(_list.Children[index].Rect, _items[index]);
        Children = [bag, _itemTooltip];
        SubscribeWhenActive(Refresh).To<Expeditions>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.PopupFade;

    public Task Setup()
    {
        Refresh();
        return Task.CompletedTask;
    }

    void Refresh()
    {
        var inventory = Inventory.InstanceReadonly;
        var found = ExpeditionSystem.Here?.Data.elements.Where(node => node is IExpeditionItemProducer { ExpeditionItem: { Empty: false } })
            .Select(node => ItemStack.ExpeditionItem(node, 1)).Select(stack => stack.WithAmount(inventory.Count(stack))).Where(stack => stack.amount > 0) ?? [];
        _items = [.. inventory.GetItems<ExpeditionCommonItemData>().Concat(found).OrderByDescending(stack => stack.amount)];
        // With a smaller gap, the top of a third row is visible and shows that the list can be scrolled.
        _grid.Gap = new(24, _items.Length > Columns * Rows ? 10 : 30);
        _list.SetData(_items);
        _scroll.Value = new(0, 1);
        _placeholder.Object.Active = _items.Length == 0;
    }
}
