using Corvane.Games;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>What a traveller carries: it looks out of the pockets of the bag.</summary>
public sealed class ExpeditionInventoryScreen : UIScreen, IScreenSetup
{
    const float Width = 1180, Height = 790;

    static readonly Lkey Header = "In the bag", placeholder = "Nothing yet. What you find on the way goes in here.";

    readonly SimpleList _list = new() { prefab = () => new ExpeditionPocketView(), With = [new Grid { CellSize = ExpeditionPocketView.Size, Gap = new(24, 30), Columns = 4, Align = new(.5f, 1) }] };
    readonly Label _placeholder = Lettering.Plain("", 40, Palette.White).Localized(placeholder).Centred();
    readonly ExpeditionItemTooltip _itemTooltip = new();
    ItemStack[] _items = [];

    public ExpeditionInventoryScreen()
    {
        var bag = new Panel { With = [new ShapeImage { Shape = new BackpackShape(Tone.Berry, BackpackShape.Layer.Bag) }], Rect = { Anchor = Anchor.Center with { Pivot = new(.5f) }, Size = new(Width, Height) } };
        bag.Add(_list.At(50, 66, Width - 100, Height - 110), _placeholder.Around(Width / 2, Height / 2, Width - 240, 200));
        bag.Add(new TitleBoard("", 52, 400).Localized(Header).Around(Width / 2, 0), RoundButton.Close(Close).At(Width - 60, -20));
        _list.OnClickItem = ShowItem;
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
        _list.SetData(_items);
        _placeholder.Object.Active = _items.Length == 0;
    }

    void ShowItem(int index) => _itemTooltip.Show(_list.Children[index].Rect, _items[index]);
}
