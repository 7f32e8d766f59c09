using Corvane.Farm;
using Corvane.Gui.Spending;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The shop, which offers everything that the player can place on the farm. It also contains the decorations in storage.</summary>
public sealed class ShopScreen : StallScreen, IScreenSetup, IScreenSetup<ShopScreen.Data>
{
    static readonly Lkey Shop = "Shop";

    /// <summary>The page that the player saw last. Needed after the shop has closed, when the screen itself may have been removed from memory.</summary>
    static ShopPageData? s_lastPage;

    readonly Panel _cards = new() { With = [new Grid { CellSize = new(300, 346), Gap = new(22, 16), Align = new(.5f, 1), Padding = new(20, 24) }] };
    readonly ScrollView _scroll = new() { Vertical = true, With = [new TouchArea()] };
    readonly TabBar _tabs = new() { tabPrototype = () => new ShopTab(), With = [new Column { Gap = 10 }] };
    readonly TabBar _subTabs = new() { tabPrototype = () => new StateTab(), reorderTabsOnActivate = true };
    ShopPageData? _currentPage;

    /// <summary>The player's level when the current page was filled. It decides which offers are locked.</summary>
    int _lastLevel;

    /// <param name="index">The index of the page to open. A negative index lets the shop choose the page.</param>
    /// <param name="subIndex">The index of the subpage to open, or -1.</param>
    public readonly record struct Data(int index, int subIndex = -1);

    /// <summary>An event that is raised when the player has placed an object from the shop or from storage on the farm.</summary>
    public readonly record struct Spawn(PlayerEntityBehaviour Entity) : EventManager.IEvent;

    public ShopScreen() : base(Shop, StallWindow.Shop)
    {
        LayOut();
        foreach (var tab in ShopData.Instance.pages)
            _tabs.AddTab(tab, tab.caption, tab.icon.GetSprite());
        _tabs.OnTabChange = tab => OnTabChange((ShopPageData)tab!.key!);
        _subTabs.OnTabChange = tab => ShowPage((ShopPageData)tab!.key!);
        SubscribeWhenActive(Refresh).To<Inventory>();
        SubscribeWhenActive(RefreshDecorations).To<SeasonPass>();
    }

    /// <summary>The position at which an object appears if the player has clicked its card, in screen pixels. No buttons cover this position.</summary>
    public static Vector2 DefaultItemPosition => App.Window.Size * new Vector2(.5f, .6f);

    public IEnumerable<ShopEntityItemView> Offers => [.. _cards.Object.AllBelow<ShopEntityItemView>()];
    public bool CanScroll => _cards.Rect.Height > _scroll.Rect.Height;

    /// <summary>Marks the offers on the last opened page as seen. Placing an object can make a further copy available, which mustn't count as new.</summary>
    public static Task ClearNotifiesForLastPage() => s_lastPage is { } page ? ClearNotifies(page) : Task.CompletedTask;

    public Task Setup() => Setup(new Data(ShopData.Instance.GetPageForOpen()));

    public Task Setup(Data data)
    {
        for (int i = 0; i < _tabs.Length; i++)
            _tabs.GetTab(i).SetDisabled(Inventory.InstanceReadonly.level < ShopData.Instance.pages[i].levelRequired);
        // Fills the page again, even if it was open before, because its offers may have changed.
        _currentPage = null;
        _tabs.SetActiveTab(data.index >= 0 ? data.index : _tabs.GetLastNonDisableIndex());
        if (data.subIndex >= 0)
            _subTabs.SetActiveTab(data.subIndex);
        return Task.CompletedTask;
    }

    /// <summary>Returns the first card for which a condition is true, and scrolls to it. Returns null if there is none.</summary>
    public ShopEntityItemView? GetItemView(Func<ShopEntityItemView, bool> fits)
    {
        var card = Offers.FirstOrDefault(fits);
        if (card != null)
            _scroll.ScrollTo(card.Rect, 0);
        return card;
    }

    /// <summary>Closes all screens and lets the player place an object on the farm. Does nothing while the shop is locked.</summary>
    /// <param name="isDragged">Whether the player has dragged the object out of the shop, so that it appears under the pointer.</param>
    public async Task BuyItem(ShopEntityItemView card, bool isDragged)
    {
        if (Locked)
            return;
        await ScreenController.LeaveFor(() =>
        {
            // The player may have released the pointer while the screens were closing.
            var position = isDragged ? WorldController.Touch ?? App.Input.Mouse : DefaultItemPosition;
            return card.ShopData.Spawn(position, card.FromInventory, isPositionFix: !isDragged);
        });
    }

    protected override void OnOpening() => SoundConfig.C.shopOpeningEvent.PlayOnceInUI();

    /// <summary>Places the tabs at the left, the open page beside them, and the tabs of its subpages over its upper edge.</summary>
    void LayOut()
    {
        const float PageLeft = 294;
        var paper = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, Radius: 28, Lip: 6) { HasShadow = false };
        _scroll.Content = _cards.Rect;
        Content.Add(
            new Panel { With = [new ShapeImage { Shape = paper }], Children = [_scroll] }.In(Anchor.Fill, new(PageLeft, 4, 22, 24)),
            _tabs.In(Anchor.TopLeft, new(22, 10, 0, 0)),
            _subTabs.In(Anchor.TopLeft, new(PageLeft + 26, -10, 0, 0)));
    }

    static async Task ClearNotifies(ShopPageData page)
    {
        if (Variables.InstanceReadonly.CountUnseenNotifies(page) > 0)
            await new Variables.ResetShopNotifications { pageId = page.itemId };
    }

    /// <summary>Opens a page, or the first of its subpages.</summary>
    void OnTabChange(ShopPageData page)
    {
        bool hasSubpages = page.pages.Length > 0;
        _subTabs.Clear();
        foreach (var below in page.pages)
            _subTabs.AddTab(below, below.caption, below.icon.GetSprite());
        // The tabs of subpages cover the upper edge of the page.
        _scroll.In(Anchor.Fill, new(4, hasSubpages ? 96 : 0, 4, 6));
        if (hasSubpages)
            _subTabs.SetActiveTab(0);
        else
            ShowPage(page);
        if (active)
            SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
    }

    /// <param name="force">Whether to fill the page again even if it is already open. This scrolls it back to the top.</param>
    void ShowPage(ShopPageData page, bool force = false)
    {
        if (page == _currentPage && !force)
            return;
        _currentPage = page;
        s_lastPage = page;
        _lastLevel = Inventory.InstanceReadonly.level;
        _cards.Refill(ShopOffers.Of(page).Select(offer => new ShopEntityItemView(offer)));
        _scroll.Value = new(0, 1);
        ClearNotifies(page).Forget();
    }

    /// <summary>Fills the page again after a level-up. Otherwise updates only which offers the player can afford.</summary>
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

    /// <summary>Updates the page of decorations when a season has started or ended, which adds or removes its awards.</summary>
    /// <remarks>Comparing the numbers is enough, because the player can't receive an award while the shop is open.</remarks>
    void RefreshDecorations()
    {
        if (_currentPage is not { } page || page != ShopData.Instance.decorPage)
            return;
        bool hasChanged = ShopOffers.Of(page).Count() != Offers.Count();
        if (hasChanged)
            ShowPage(page, force: true);
    }
}
