using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Town;

namespace Corvane.Gui.Farm;

/// <summary>The screen of the barn. It shows the stored items, which the player can sell, and how full the barn is.</summary>
public sealed class InventoryScreen : StallScreen, IScreenSetup
{
    const int Columns = 7;

    /// <summary>The number of shelves that are drawn even if the barn is empty.</summary>
    const int FewestShelves = 5;

    static readonly Lkey Barn = "Barn";
    static readonly Lkey Enlarge = "Enlarge";
    static readonly Lkey<int> Of = "of [value]";
    static readonly Lkey NothingHere = "There is nothing of that kind in the barn.";
    static readonly Lkey InventoryUpgrade = "A larger barn";
    static readonly Lkey InventoryUpgradeBtn = "Enlarge";
    static readonly Lkey MissingTip = "Materials come with new levels, from the market and by ship";

    static readonly LkeyCollection<Category> Categories = new()
    {
        { Category.All, "All" },
        { Category.Crop, "Crops" },
        { Category.Goods, "Goods" },
        { Category.Materials, "Materials" },
    };

    readonly SimpleList _list;
    readonly Panel _shelves = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _content;
    readonly ScrollView _scroll;
    readonly Label _placeholder = Lettering.Sentence("", 34).Localized(NothingHere).Centred();
    readonly TabBar _tabs = new()
    {
        tabPrototype = () => new WindowTab(),
        With = [new Column { Gap = 10 }],
        Rect = { Anchor = Anchor.TopLeft, Position = new(18, -8) }
    };
    readonly SkinButton _skinButton = new();
    readonly Bar _silo = new(Tone.Leaf, 150, isVertical: true);
    readonly Label _stored = Lettering.Outlined("", 56), _limit = Lettering.Outlined("", 30), _more = Lettering.Plain("", 26);
    readonly Panel _nextLevel;

    /// <summary>The items in the order of the list. Sold-out ones leave a gap until the screen closes, so that no other item moves under the pointer.</summary>
    readonly List<ItemData> _order = [];

    Category _category;

    public InventoryScreen() : base(Barn, StallWindow.Shop)
    {
        _list = new()
        {
            prefab = () => new InventoryItemView(Tooltip),
            With = [new Grid { CellSize = new(InventoryItemView.Width, InventoryItemView.Height), Columns = Columns, Padding = new(20, 0) }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 }
        };
        _content = new() { Children = [_shelves, _list] };
        _scroll = new() { Vertical = true, Content = _content.Rect, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        UpgradeButton = new BlockButton(Tone.Leaf, radius: 26)
        {
            FontSize = 36,
            Clicked = () => Upgrade(this).Forget(),
            Rect = { Anchor = Anchor.FillBottom, Size = new(0, 94) }
        }.Localized(Enlarge);
        _nextLevel = new()
        {
            Children =
            [
                new Panel
                {
                    With = [new Row { Align = new(.5f) }],
                    Rect = { Anchor = Anchor.FillTop, Size = new(0, 40) },
                    Children = [new Pill(40, Icons.Inline("warehouse", 44), _more)]
                },
                UpgradeButton
            ]
        };
        for (int i = 1; i < 4; i++)
            _silo.Add(new ShapeImage { Shape = new PlateShape(Palette.Wood.Lip.Fade(.35f), 3), TakesPointers = false }.Around(75, i * 109, 150, 7));
        _silo.Add(_stored.Around(75, 204), _limit.Around(75, 252));
        Content.Add(
            _tabs,
            _skinButton.At(22, 660, 234, 94),
            CreateRoom().At(286, 4, 1076, 750),
            _silo.At(1431, 122, 150, 436),
            Icons.Image("siloRoof", 206).Around(1506, 71),
            _nextLevel.At(1398, 592, 216, 162),
            Tooltip);
        foreach (var (category, icon) in new[]
        {
            (Category.All, "farmBarn"),
            (Category.Crop, "wheat"),
            (Category.Goods, "bread"),
            (Category.Materials, "toolBox")
        })
            _tabs.AddTab(category, Categories[category]!, App.Assets.Get<Sprite>(icon));
        _tabs.OnTabChange = tab => SetCategory((Category)tab!.key!);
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

    /// <summary>The tooltip in which the player sells an item.</summary>
    public InventoryItemTooltip Tooltip { get; } = new() { position = TooltipPosition.Bottom };

    public BlockButton UpgradeButton { get; }

    /// <summary>The next upgrade of the barn, or null if the barn has reached its maximum size.</summary>
    internal static StorageLevelData? NextLevel => GlobalConfigs.Instance.storage.At(Wallet.storageLevel + 1);

    /// <summary>The number of items that the barn can hold after the next upgrade.</summary>
    internal static int NextLimit => Inventory.GetStorageLimit(Wallet.storageLevel + 1);

    static Inventory Wallet => Inventory.InstanceReadonly;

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

    /// <summary>Shows what the next upgrade of the barn costs, and buys it if the player agrees. Does nothing if there is no next upgrade.</summary>
    /// <param name="screen">The current screen. It is locked during the purchase.</param>
    internal static async Task Upgrade(UIScreen screen)
    {
        if (NextLevel is not { } next)
            return;
        using var busy = screen.Lock();
        var needs = new NeedResourcesPopup.PopupData(next.cost, LocationType.Barn, InventoryUpgrade, MissingTip, InventoryUpgradeBtn);
        if (!await ScreenController.Screen<NeedResourcesPopup>().Show(needs).WaitForResult<NeedResourcesPopup, bool>())
            return;
        next.cost.PlaySpendResources();
        await new Inventory.UpgradeStorage();
    }

    Panel CreateRoom()
    {
        var room = new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE9C08A), Color.Hex(0xB57A42), 28, 6) }, new Mask()] };
        for (int i = 0; i < 9; i++)
            room.Add(new Image { Color = Color.Hex(0xD9A768), TakesPointers = false }.At(118 + i * 120, 0, 4, 760));
        (_placeholder.Rect.Size, _placeholder.Color) = (new(760, 120), Palette.Cocoa);
        room.Add(_scroll, _placeholder);
        return room;
    }

    void SetCategory(Category category)
    {
        _category = category;
        _scroll.Value = new(0, 1);
        Refresh();
    }

    void Refresh()
    {
        _order.AddRange(Wallet.AllItems().OrderByDescending(stack => stack.amount).Select(stack => stack.item!).Except(_order).ToList());
        _list.SetData(_order
            .Where(item => _category == Category.All || (int)item.category == (int)_category)
            .Select(item => ItemStack.Item(item, Wallet.Count(item))));
        _placeholder.Object.Active = !Goods.Any();
        ShowShelves(Math.Max(FewestShelves, (_list.itemsCount + Columns - 1) / Columns));
        float share = Wallet.storage / (float)Wallet.storageLimit;
        (_silo.Value, _silo.Tone) = (share, Counter.GetTone(share));
        _stored.Text = $"{Wallet.storage}";
        _limit.Localized(Of[Wallet.storageLimit]);
        _nextLevel.Object.Active = NextLevel != null;
        _more.Text = $"+{NextLimit - Wallet.storageLimit}";
    }

    void ShowShelves(int count)
    {
        _content.Rect.PreferredHeight = count * InventoryItemView.Height;
        for (int i = _shelves.Children.Count; i < count; i++)
            _shelves.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 10), TakesPointers = false }
                .At(-10, i * InventoryItemView.Height + InventoryItemView.Shelf, 1096, 32));
    }
}
