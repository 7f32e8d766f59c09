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
    const float WindowWidth = 1760, FullWidth = 1900;

    readonly SwipeList _promoList;
    readonly PromoDotScrollbar _dots;

    /// <summary>Shrinks the pages on narrow screens. They can't do that themselves, because the animation that opens them sets their scale.</summary>
    readonly Panel _container;

    /// <summary>The pages with which the screen was opened, including those of offers that have ended since. All of them have a promotion.</summary>
    PromoView.Data[] _promoDataList = [];

    public PromoScreen() : base(new(-32, -12))
    {
        _dots = new(page => (_promoList!.curCollection[page] as PromoView.Data)?.promo) { Rect = { Position = new(0, -516) } };
        _promoList = new(() => new PromoView().Sized(PageSize.X, PageSize.Y), _dots);
        _container = new() { Children = [new Pages(_promoList) { Closing = Close, Clicked = OnClickPages }] };
        LeftButton = Arrow("chevronLeft", Anchor.Left, 62, OnLeftClick);
        RightButton = Arrow("chevronRight", Anchor.Right, -62, OnRightClick);
        Body.Add(_container, _dots, LeftButton, RightButton);
        this.SubscribeToOffers(UpdatePromoList);
    }

    /// <summary>The button that goes to the previous page, or from the first to the last.</summary>
    public RoundButton LeftButton { get; }

    public RoundButton RightButton { get; }
    public PromoView? Current => _promoList.current as PromoView;
    bool HasArrows => _promoList.count > 1;

    /// <summary>Whether the player hasn't opened the offers today.</summary>
    public static bool NeedShowNotify => Storage.Player().LastShowTime.Day(Duration.Zero) != GameTime.CurrentDay(Duration.Zero);

    /// <summary>Creates the pages. The requested promotion comes first, then running offers, then those that will return soon.</summary>
    public async Task Setup(PromoView.Data data)
    {
        var location = WorldController.Instance?.CurrentPromoLocation ?? PromoLocationType.Home;
        var others = PromoSystem.GetActivePromosForMainScreen(location).Concat(PromoSystem.GetCooldownedPromos(location))
            .Where(promo => promo != data.promo && !promo.Data.otherSettings.promoLayout.IsNull())
            .Select(promo => new PromoView.Data { promo = promo });
        _promoDataList = data.promo == null ? [.. others] : [data, .. others];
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

    protected override void OnEnable()
    {
        base.OnEnable();
        // Lists raise this when they have stopped moving, here after the player has turned to another page.
        OwnWhileEnabled(EventManager.Instance.AddHandler<CustomList.Changed>(_ => SetCurrentPromoViewed()));
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(HasArrows ? FullWidth : WindowWidth));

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

    /// <summary>Handles clicks that nothing on the open page has handled. Beside the page, the player may have meant the arrow there.</summary>
    /// <param name="position">The position relative to the centre of the page.</param>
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
            // While the screen is opening, it can't close. This method is called again when it is open.
            if (active)
                Close();
            return;
        }
        _promoList.SetData(pages);
        LeftButton.Object.Active = RightButton.Object.Active = _dots.Object.Active = HasArrows;
        Arrange();
    }

    void SetCurrentPromoViewed()
    {
        if (Current?.promoData is { } page)
            page.promo!.OnPromoWindowShow(page.autoshow);
    }

    static RoundButton Arrow(string glyph, Anchor side, float x, Action click) =>
        new(Tone.Milk, glyph, 46) { Clicked = click, Rect = { Anchor = side with { Pivot = new(.5f) }, Position = new(x, -40) } };

    /// <summary>Opens and closes all pages together, like one window. Reports clicks on the pages and around them.</summary>
    sealed class Pages : UIComponent, IWindow, IPointerClick
    {
        public Pages(SwipeList list)
        {
            Rect.Position = new(0, -44);
            With = [new WindowMotion()];
            Children = [list];
        }

        public required Action? Closing { get; init; }

        /// <summary>Called with the position of a click, relative to the centre of the open page.</summary>
        public required Action<Vector2> Clicked { get; init; }

        public void OnPointerClick(PointerEvent e)
        {
            if (Rect.FromScreen(e.Position, out var position))
                Clicked(position);
        }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public Timestamp LastShowTime;
    }

    sealed class Storage : LocalStorage.LocalStorageData<PromoScreen, StorageData>;
}
