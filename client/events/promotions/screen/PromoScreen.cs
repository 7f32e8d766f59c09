using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>Shows all running offers, one on each page. The screen's result is the outcome of a purchase, or null.</summary>
public sealed class PromoScreen : PurseScreen<PurchaseResult?>, IScreenSetup<PromoView.Data>
{
    static readonly Vector2 PageSize = new(1640, 890);

    /// <summary>The widths that must fit on the screen, in UI units: a page alone, and a page with an arrow on each side.</summary>
    const float WidthAlone = 1760, WidthWithArrows = 1900;

    readonly SwipeList _promoList;
    readonly PromoDotScrollbar _dots;

    /// <summary>The parent of the pages. Its scale fits them into narrow windows. Their own scale belongs to the animation that opens them.</summary>
    readonly Panel _container;

    /// <summary>The pages with which the screen was opened, including those of offers that have ended since. All of them have a promotion.</summary>
    PromoView.Data[] _promoDataList = [];

    public PromoScreen() : base(purse: new(-32, -12))
    {
        _dots = new(GetPromo);
        _promoList = new(() => new PromoView().Sized(PageSize.X, PageSize.Y), _dots);
        _container = new() { Children = [new Pages(this) { With = [new WindowMotion()], Children = [_promoList] }.On(Anchor.Center, y: -44)] };
        LeftButton = new(Tone.Milk, "chevronLeft", 46) { Clicked = OnLeftClick };
        RightButton = new(Tone.Milk, "chevronRight", 46) { Clicked = OnRightClick };
        Body.Add(_container, _dots.On(Anchor.Center, y: -516), LeftButton.On(Anchor.Left, 62, -40), RightButton.On(Anchor.Right, 62, -40));
        this.SubscribeToOffers(UpdatePromoList);
        // Any list raises this when it has stopped moving. If it isn't this one, the open page is reported again, which does no harm.
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<CustomList.Changed>(_ => SetCurrentPromoViewed()));
    }

    /// <summary>The button that goes to the previous page, or from the first to the last.</summary>
    public RoundButton LeftButton { get; }

    public RoundButton RightButton { get; }
    public PromoView? Current => _promoList.current as PromoView;
    bool HasArrows => _promoList.count > 1;

    /// <summary>Whether the main screen should draw attention to the offers, because the player hasn't opened them today.</summary>
    public static bool NeedShowNotify => Storage.Player().LastShowTime.Day(Duration.Zero) != GameTime.CurrentDay(Duration.Zero);

    /// <summary>Loads and shows all pages, and opens the first one.</summary>
    /// <param name="data">The offer with which to begin. Without a promotion, the screen begins with any running offer.</param>
    public async Task Setup(PromoView.Data data)
    {
        _promoDataList = CreatePages(data);
        // Each offer opens automatically only a few times.
        if (data.autoshow)
            data.promo?.IncreaseForceShowCount();
        // Analytics counts an offer once each time that the screen opens.
        foreach (var page in _promoDataList)
            page.promo!.ClearViewed();
        await Task.WhenAll(_promoDataList.Select(page => page.Preload()));
        UpdatePromoList();
        _promoList.SetIndex(0);
        Storage.Player().LastShowTime = Timestamp.Now;
        SetCurrentPromoViewed();
    }

    /// <summary>Closes the screen if it has only one page. Otherwise ignores the click, because the player may have meant the arrow to another page.</summary>
    public override void OutsideClick()
    {
        if (!HasArrows)
            base.OutsideClick();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(HasArrows ? WidthWithArrows : WidthAlone));

    /// <summary>Returns the data of all pages: the requested offer comes first, then other running offers, then those that will return soon.</summary>
    static PromoView.Data[] CreatePages(PromoView.Data requested)
    {
        var location = WorldController.Instance?.CurrentPromoLocation ?? PromoLocationType.Home;
        var others = PromoSystem.GetActivePromosForMainScreen(location).Concat(PromoSystem.GetCooldownedPromos(location))
            .Where(promo => promo != requested.promo && !promo.Data.otherSettings.promoLayout.IsNull())
            .Select(promo => new PromoView.Data { promo = promo });
        return requested.promo == null ? [.. others] : [requested, .. others];
    }

    PromoBehaviour? GetPromo(int page) => (_promoList.curCollection[page] as PromoView.Data)?.promo;

    void OnLeftClick()
    {
        if (!_promoList.SwipeLeft())
            _promoList.SmoothScrollTo(_promoList.count - 1);
    }

    void OnRightClick()
    {
        if (!_promoList.SwipeRight())
            _promoList.SmoothScrollTo(0);
    }

    /// <summary>Turns pages if the click was beside the page, because the player may have meant the arrow there.</summary>
    /// <param name="position">The position of the click, relative to the centre of the page.</param>
    void OnClickPages(Vector2 position)
    {
        bool isBeside = MathF.Abs(position.X) >= PageSize.X / 2;
        bool isAboveOrBelow = MathF.Abs(position.Y) >= PageSize.Y / 2;
        if (isBeside && HasArrows && position.X < 0)
            OnLeftClick();
        else if (isBeside && HasArrows)
            OnRightClick();
        else if (isBeside || isAboveOrBelow)
            OutsideClick();
    }

    /// <summary>Removes the pages of offers that have ended or that the player no longer needs. Closes the screen if no page is left.</summary>
    void UpdatePromoList()
    {
        // Offers that have ended have no progress.
        PromoView.Data[] pages = [.. _promoDataList.Where(page => page.promo!.Progress is { IsUnneeded: false })];
        if (pages.Length == 0)
        {
            // While the screen is opening, it can't close. SubscribeToOffers calls this method again when it is open.
            if (active)
                Close();
            return;
        }
        _promoList.SetData(pages);
        LeftButton.Object.Active = RightButton.Object.Active = _dots.Object.Active = HasArrows;
        Arrange();
    }

    /// <summary>Reports that the player has seen the open page.</summary>
    void SetCurrentPromoViewed()
    {
        if (Current?.promoData is { } page)
            page.promo!.OnPromoWindowShow(page.autoshow);
    }

    /// <summary>Contains the list of pages, so that they open and close together, like one window.</summary>
    sealed class Pages(PromoScreen screen) : UIComponent, IWindow, IPointerClick
    {
        public Action? Closing => screen.Close;

        /// <summary>Handles clicks on the pages and around them, unless something on the open page has already done so.</summary>
        public void OnPointerClick(PointerEvent e)
        {
            if (Rect.FromScreen(e.Position, out var position))
                screen.OnClickPages(position);
        }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public Timestamp LastShowTime;
    }

    sealed class Storage : LocalStorage.LocalStorageData<PromoScreen, StorageData>;
}
