using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Town;

namespace Corvane.Gui.Farm;

/// <summary>The screen of the barn. It shows the stored items, which the player can sell, and how full the barn is.</summary>
/// <remarks>This part contains the items on their shelves. The other part contains the silo, which shows how full the barn is, and the upgrade.</remarks>
public sealed partial class InventoryScreen : StallScreen, IScreenSetup
{
    const int Columns = 7;

    /// <summary>The number of shelves that are drawn even if the barn is empty.</summary>
    const int FewestShelves = 5;

    /// <summary>The thickness of a shelf, and how far its ends extend behind the walls, in UI units.</summary>
    const float ShelfHeight = 32, ShelfOver = 10;

    /// <summary>The distance of the lowest parts from the lower edge of the window, in UI units.</summary>
    const float Bottom = 34;

    const float TabsWidth = 286;

    static readonly Lkey Barn = "Barn";
    static readonly Lkey NothingHere = "There is nothing of that kind in the barn.";

    static readonly LkeyCollection<Category> Categories = new()
    {
        { Category.All, "All" },
        { Category.Crop, "Crops" },
        { Category.Goods, "Goods" },
        { Category.Materials, "Materials" },
    };

    readonly SimpleList _list;
    readonly Column _shelves = new()
    {
        Gap = InventoryItemView.Height - ShelfHeight,
        Padding = new(-ShelfOver, InventoryItemView.Shelf, -ShelfOver, 0),
        Stretches = true
    };

    /// <summary>The items and the shelves behind them, which scroll together.</summary>
    readonly Panel _content;

    readonly ScrollView _scroll;
    readonly Label _placeholder = Lettering.Sentence("", 34).Localized(NothingHere).Centred();
    readonly TabBar _tabs = new() { tabPrototype = () => new WindowTab(), With = [new Column { Gap = 10 }] };
    readonly SkinButton _skinButton = new();

    /// <summary>The items in the order of the list. Sold-out ones leave a gap until the screen closes, so that no other item moves under the pointer.</summary>
    readonly List<ItemData> _order = [];

    Category _category;

    public InventoryScreen() : base(Barn, StallWindow.Shop)
    {
        _list = new()
        {
            prefab = () => new InventoryItemView(Tooltip),
            With = [new Grid { CellSize = new(InventoryItemView.Width, InventoryItemView.Height), Columns = Columns, Padding = new(20, 0) }]
        };
        _content = new() { Children = [_shelves.In(Anchor.Fill), _list.In(Anchor.Fill)] };
        _scroll = new() { Vertical = true, Content = _content.Rect, With = [new TouchArea()] };
        AddTab(Category.All, "farmBarn");
        AddTab(Category.Crop, "wheat");
        AddTab(Category.Goods, "bread");
        AddTab(Category.Materials, "toolBox");
        _tabs.OnTabChange = tab => SetCategory((Category)tab!.key!);
        Content.Add(
            _tabs.In(Anchor.TopLeft, new(18, 8, 0, 0)),
            _skinButton.Sized(234, 94).In(Anchor.BottomLeft, new(22, 0, 0, Bottom)),
            CreateRoom().In(Anchor.Fill, new(TabsWidth, 4, UpgradeWidth + 54, Bottom)),
            CreateStorage().Sized(UpgradeWidth).In(Anchor.TopRight, new(0, 122, 18, 0)),
            Tooltip);
        SubscribeWhenActive(Refresh).To<Inventory>().To<Perks>();
    }

    /// <summary>The tabs of the screen. All except <see cref="All"/> have the same numbers as the categories of items.</summary>
    public enum Category
    {
        All = 0,
        Crop = 1,
        Goods = 2,
        Materials = 3,
    }

    public override ScreenType screenType => ScreenType.Inventory;

    /// <summary>The elements of all visible items that aren't sold out.</summary>
    public IEnumerable<InventoryItemView> Goods => _list.Elements<InventoryItemView>().Where(itemView => itemView.Stack.amount > 0);

    public InventoryItemTooltip Tooltip { get; } = new() { position = TooltipPosition.Bottom };

    static Inventory Stock => Inventory.InstanceReadonly;

    public Task Setup()
    {
        _order.Clear();
        _tabs.SetActiveTab((object)Category.All);
        if (GameScenePlayerCity.Get()?.GetSlot<Corvane.Town.BarnEntityBehaviour>() is { } barn)
        {
            _skinButton.Setup(barn);
            barn.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
        }
        return Task.CompletedTask;
    }

    void AddTab(Category category, string icon) => _tabs.AddTab(category, Categories[category]!, App.Assets.Get<Sprite>(icon));

    /// <summary>Creates the inside of the barn: a wall of planks, with the shelves in front of it.</summary>
    Panel CreateRoom()
    {
        const int Planks = 9;
        const float PlankWidth = 116;
        var joints = new Row { Gap = PlankWidth, Padding = new(PlankWidth + 2, 0, 0, 0), Stretches = true };
        for (int i = 1; i < Planks; i++)
            joints.Add(new Image { Color = Color.Hex(0xD9A768), TakesPointers = false }.Sized(4));
        return new()
        {
            With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE9C08A), Color.Hex(0xB57A42), 28, 6) }, new Mask()],
            Children = [joints.In(Anchor.Fill), _scroll.In(Anchor.Fill), _placeholder.Sized(760, 120)]
        };
    }

    void SetCategory(Category category)
    {
        _category = category;
        _scroll.Value = new(0, 1);
        Refresh();
    }

    void Refresh()
    {
        var byAmount = Stock.AllItems().OrderByDescending(stack => stack.amount).Select(stack => stack.item!);
        _order.AddRange(byAmount.Except(_order).ToList());
        _list.SetData(_order
            .Where(item => _category == Category.All || (int)item.category == (int)_category)
            .Select(item => ItemStack.Item(item, Stock.Count(item))));
        _placeholder.Object.Active = !Goods.Any();
        ShowShelves(Math.Max(FewestShelves, (_list.itemsCount + Columns - 1) / Columns));
        ShowStorage();
    }

    void ShowShelves(int count)
    {
        _content.Rect.PreferredHeight = count * InventoryItemView.Height;
        for (int i = _shelves.Children.Count; i < count; i++)
            _shelves.Add(new BlockShape(Palette.Wood, 8, 10).Drawn().Sized(height: ShelfHeight));
    }
}
