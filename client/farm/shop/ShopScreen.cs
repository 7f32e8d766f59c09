using Corvane.Farm;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>What can be placed on the farm: for money, or out of the player's own store.</summary>
public sealed class ShopScreen : StallScreen, IScreenSetup, IScreenSetup<ShopScreen.Data>
{
    static readonly Lkey Shop = "Shop";

    /// <summary>The page that was shown most recently, also after the shop has closed.</summary>
    static ShopPageData? s_lastPage;

    readonly Panel _cards = new() { With = [new Grid { CellSize = new(300, 346), Gap = new(22, 16), Align = new(.5f, 1), Padding = new(20, 24) }] };
    readonly ScrollView _scroll = new() { Vertical = true, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = new(4, 0, 4, 6) } };
    readonly TabBar _tabs = new() { tabPrototype = () => new ShopTab(), With = [new Column { Gap = 10 }], Rect = { Anchor = Anchor.TopLeft, Position = new(22, -10) } };

    /// <summary>For a page that has pages itself.</summary>
    readonly TabBar _subTabs = new() { tabPrototype = () => new StateTab(), reorderTabsOnActivate = true, Rect = { Anchor = Anchor.TopLeft, Position = new(320, 10) } };

    ShopPageData? _currentPage;
    int _lastLevel;

    /// <param name="index">The page; a negative one leaves it to the shop.</param>
    /// <param name="subIndex">The page below it, or -1.</param>
    public readonly record struct Data(int index, int subIndex = -1);

    /// <summary>Something that was bought stands in its place.</summary>
    public readonly record struct Spawn(PlayerEntityBehaviour Entity) : EventManager.IEvent;

    public ShopScreen() : base(Shop, StallWindow.Shop)
    {
        _scroll.Content = _cards.Rect;
        Content.Add(new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 28, 6) { HasShadow = false } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(294, 4, 22, 24) },
            Children = [_scroll],
        }, _tabs, _subTabs);
        foreach (var page in ShopData.Instance.pages)
            _tabs.AddTab(page, page.caption, page.icon.GetSprite());
        _tabs.OnTabChange = tab => OnTabChange((ShopPageData)tab!.key!);
        _subTabs.OnTabChange = tab => ShowPage((ShopPageData)tab!.key!);
        SubscribeWhenActive(Refresh).To<Inventory>();
        SubscribeWhenActive(RefreshDecorations).To<SeasonPass>();
    }

    /// <summary>Where a thing appears that was clicked: in the middle between the counters and the tray.</summary>
    public static Vector2 DefaultItemPosition => App.Window.Size * new Vector2(.5f, .6f);

    /// <summary>The cards of the open page.</summary>
    public IEnumerable<ShopEntityItemView> Offers => [.. _cards.Object.AllBelow<ShopEntityItemView>()];

    /// <summary>The page has more cards than fit.</summary>
    public bool CanScroll => _cards.Rect.Height > _scroll.Rect.Height;

    /// <summary>The player has seen what is new there.</summary>
    public static Task ClearNotifiesForLastPage() => s_lastPage is { } page ? ClearNotifies(page) : Task.CompletedTask;

    public Task Setup() => Setup(new Data(ShopData.Instance.GetPageForOpen()));

    public Task Setup(Data data)
    {
        for (int i = 0; i < _tabs.Length; i++)
            _tabs.GetTab(i).SetDisabled(Inventory.InstanceReadonly.level < ShopData.Instance.pages[i].levelRequired);
        _currentPage = null;
        _tabs.SetActiveTab(data.index >= 0 ? data.index : _tabs.GetLastNonDisableIndex());
        if (data.subIndex >= 0)
            _subTabs.SetActiveTab(data.subIndex);
        return Task.CompletedTask;
    }

    /// <summary>The first card that fits, brought into sight.</summary>
    public ShopEntityItemView? GetItemView(Func<ShopEntityItemView, bool> fits)
    {
        if (Offers.FirstOrDefault(fits) is not { } card)
            return null;
        _scroll.ScrollTo(card.Rect, 0);
        return card;
    }

    /// <summary>The shop closes, with what led to it, and the thing can be placed.</summary>
    /// <param name="card">What the player wants.</param>
    /// <param name="isDragged">It appears under the pointer. Else it may be carried to a free place.</param>
    public async Task BuyItem(ShopEntityItemView card, bool isDragged)
    {
        if (Locked)
            return;
        await ScreenController.LeaveFor(() =>
        {
            // The player may have let go meanwhile.
            var position = isDragged ? WorldController.Touch ?? App.Input.Mouse : DefaultItemPosition;
            return card.ShopData.Spawn(position, card.FromInventory, isPositionFix: !isDragged);
        });
    }

    protected internal override Task OnOpen()
    {
        SoundConfig.C.shopOpeningEvent.PlayOnceInUI();
        return base.OnOpen();
    }

    static async Task ClearNotifies(ShopPageData page)
    {
        if (Variables.InstanceReadonly.CountUnseenNotifies(page) > 0)
            await new Variables.ResetShopNotifications { pageId = page.itemId };
    }

    void OnTabChange(ShopPageData page)
    {
        _subTabs.Clear();
        foreach (var below in page.pages)
            _subTabs.AddTab(below, below.caption, below.icon.GetSprite());
        _scroll.Rect.Margins = new(4, page.pages.Length > 0 ? 96 : 0, 4, 6);
        if (page.pages.Length > 0)
            _subTabs.SetActiveTab(0);
        else
            ShowPage(page);
        if (active)
            SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
    }

    void ShowPage(ShopPageData page, bool force = false)
    {
        if (page == _currentPage && !force)
            return;
        (_currentPage, s_lastPage, _lastLevel) = (page, page, Inventory.InstanceReadonly.level);
        _cards.Object.DestroyChildren();
        foreach (var offer in GetOffers(page))
            _cards.Object.AddChild(new ShopEntityItemView(offer));
        _scroll.Value = new(0, 1);
        ClearNotifies(page).Forget();
    }

    /// <summary>What the player has in store comes first, then what can be bought, then the rest in the order in which it will come.</summary>
    static IEnumerable<IShopEntityItem> GetOffers(ShopPageData page)
    {
        List<IShopEntityItem> offers = [.. page.availableElements.OfType<IShopEntityItem>()];
        if (page == ShopData.Instance.decorPage)
            offers.AddRange(GetAwardedDecors().ExceptBy(offers.Select(offer => offer.EntityData), offer => offer.EntityData));
        return from offer in offers
               let missing = ((IShopItem)offer).GetRequirement()
               orderby !offer.FromInventory(), offer is not AwardedDecorItem, missing != null, GetRank(missing), missing?.value ?? 0, !offer.EntityData!.Equals(GlobalConfigs.Instance.entities.field)
               select offer;
    }

    /// <summary>Those that the player has, and those that the season still has to give.</summary>
    static IEnumerable<AwardedDecorItem> GetAwardedDecors()
    {
        var owned = Inventory.InstanceReadonly.GetAvailableItems<DecorData>().Select(decor => new AwardedDecorItem(decor));
        return SeasonPass.InstanceReadonly.progress is { completed: false } season
            ? owned.Concat(season.GetNotReceivedAwardsByType(StackType.FarmDecor).Select(award => new AwardedDecorItem(award.stack.decorData, AwardedDecorItem.AwardType.SeasonPass)))
            : owned;
    }

    static int GetRank(Requirement? missing) => missing?.type switch
    {
        Requirement.Type.Level => 1,
        Requirement.Type.District => 2,
        Requirement.Type.Limit => 3,
        _ => 0,
    };

    /// <summary>The season may have given one, or begun.</summary>
    void RefreshDecorations()
    {
        if (_currentPage is { } page && page == ShopData.Instance.decorPage && GetOffers(page).Count() != Offers.Count())
            ShowPage(page, force: true);
    }

    /// <summary>A new level brings new offers; otherwise only what the player can pay has changed.</summary>
    void Refresh()
    {
        if (_currentPage is not { } page)
            return;
        if (_lastLevel != Inventory.InstanceReadonly.level)
            ShowPage(page, force: true);
        else
            foreach (var card in Offers)
                card.Refresh();
    }
}
