using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Town;

namespace Corvane.Gui.Farm;

/// <summary>The screen of the barn. It shows the stored items, which the player can sell, and how full the barn is.</summary>
public sealed class InventoryScreen : StallScreen, IScreenSetup
{
    const int Columns = 7;
    const float BottomMargin = 34;

    static readonly Lkey Barn = "Barn";
    static readonly Lkey NothingHere = "There is nothing of that kind in the barn.";

    // BarnStorage shows these texts. They stay here because their keys contain the name of this class.
    internal static readonly Lkey<int> Of = "of [value]";
    internal static readonly Lkey Enlarge = "Enlarge";
    internal static readonly Lkey InventoryUpgrade = "A larger barn";
    internal static readonly Lkey InventoryUpgradeBtn = "Enlarge";
    internal static readonly Lkey MissingTip = "Materials come with new levels, from the market and by ship";

    static readonly LkeyCollection<Category> Categories = new()
    {
        { Category.All, "All" },
        { Category.Crop, "Crops" },
        { Category.Goods, "Goods" },
        { Category.Materials, "Materials" },
    };

    readonly SimpleList _list;
    readonly BarnShelves _shelves;
    readonly Label _placeholder = Lettering.Sentence("", 34).Localized(NothingHere).Centred();
    readonly TabBar _tabs = new() { tabPrototype = () => new WindowTab(), With = [new Column { Gap = 10 }] };
    readonly SkinButton _skinButton = new();
    readonly BarnStorage _storage = new();

    /// <summary>The items in the order of the list. Until the screen closes, none of them moves: sold-out ones leave a gap, and new ones come last.</summary>
    readonly List<ItemData> _order = [];

    Category _category;

    public InventoryScreen() : base(Barn, StallWindow.Shop)
    {
        _list = new()
        {
            prefab = () => new InventoryItemView(Tooltip),
            With = [new Grid { CellSize = new(InventoryItemView.Width, InventoryItemView.Height), Columns = Columns, Padding = new(20, 0) }]
        };
        _shelves = new(_list);
        _shelves.Add(_placeholder.Sized(760, 120));
        AddTab(Category.All, "farmBarn");
        AddTab(Category.Crop, "wheat");
        AddTab(Category.Goods, "bread");
        AddTab(Category.Materials, "toolBox");
        _tabs.OnTabChange = tab => SetCategory((Category)tab!.key!);
        Content.Add(
            _tabs.In(Anchor.TopLeft, new(18, 8, 0, 0)),
            _skinButton.Sized(234, 94).In(Anchor.BottomLeft, new(22, 0, 0, BottomMargin)),
            _shelves.In(Anchor.Fill, new(286, 4, BarnStorage.Width + 54, BottomMargin)),
            _storage.Sized(BarnStorage.Width).In(Anchor.TopRight, new(0, 122, 18, 0)),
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

    public BlockButton UpgradeButton => _storage.UpgradeButton;

    public Task Setup()
    {
        _order.Clear();
        _tabs.SetActiveTab(key: Category.All);
        if (GameScenePlayerCity.Get()?.GetSlot<Corvane.Town.BarnEntityBehaviour>() is { } barn)
        {
            _skinButton.Setup(barn);
            barn.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
        }
        return Task.CompletedTask;
    }

    void AddTab(Category category, string icon) => _tabs.AddTab(category, Categories[category]!, App.Assets.Get<Sprite>(icon));

    void SetCategory(Category category)
    {
        _category = category;
        _shelves.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        var stock = Inventory.InstanceReadonly;
        var byAmount = stock.AllItems().OrderByDescending(stack => stack.amount).Select(stack => stack.item!);
        _order.AddRange(byAmount.Except(_order).ToList());
        _list.SetData(_order.Where(IsInCategory).Select(item => ItemStack.Item(item, stock.Count(item))));
        _placeholder.Object.Active = !Goods.Any();
        _shelves.SetShelves((_list.itemsCount + Columns - 1) / Columns);
        _storage.Refresh();
    }

    bool IsInCategory(ItemData item) => _category == Category.All || item.category == (ItemData.Category)_category;
}
