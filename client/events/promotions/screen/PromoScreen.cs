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

    /// <summary>Scales the pages to fit into narrow windows. They can't do this themselves, because their own scale belongs to the opening animation.</summary>
    readonly Panel _container;

    /// <summary>The pages with which the screen was opened, including those of offers that have ended since.</summary>
    PromoView.Data[] _promoDataList = [];

    public PromoScreen() : base(purse: new(-32, -12))
    {
        _dots = new(GetPromo);
        _promoList = new(() => new PromoView().Sized(PageSize.X, PageSize.Y), _dots);
        var pages = new Pages(this) { With = [new WindowMotion()], Children = [_promoList] };
        _container = new() { Children = [pages.On(Anchor.Center, y: -44)] };
        LeftButton = new(Tone.Milk, "chevronLeft", 46) { Clicked = OnLeftClick };
        RightButton = new(Tone.Milk, "chevronRight", 46) { Clicked = OnRightClick };
        Body.Add(_container, _dots.On(Anchor.Center, y: -516), LeftButton.On(Anchor.Left, 62, -40), RightButton.On(Anchor.Right, 62, -40));
        this.SubscribeToOffers(UpdatePromoList);
        // Any list raises this when it has stopped moving. If it isn't this one, the open page is reported again, which does no harm.
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<CustomList.Changed>(_ => SetCurrentPromoViewed()));
    }

    /// <summary>Whether the main screen should draw attention to the offers, because the player hasn't opened them today.</summary>
    public static bool NeedShowNotify => Storage.Player().LastShowTime.Day(timezone: Duration.Zero) != GameTime.CurrentDay(timezone: Duration.Zero);

    /// <summary>The button that goes to the previous page, or from the first to the last.</summary>
    public RoundButton LeftButton { get; }

    public RoundButton RightButton { get; }
    public PromoView? Current => _promoList.current as PromoView;
    bool HasArrows => _promoList.count > 1;

    /// <summary>Loads and shows all pages, and opens the first one.</summary>
    /// <param name="data">The offer with which to begin. Without a promotion, the screen begins with any running offer.</param>
    public async Task Setup(PromoView.Data data)
    {
        var promotions = GetPromotions(data.promo);
        _promoDataList = [.. promotions.Select(promo => promo == data.promo ? data : new() { promo = promo })];
        // The number of automatic openings in each period is limited.
        if (data.autoshow)
            data.promo?.IncreaseForceShowCount();
        // Analytics counts an offer once each time that the screen opens.
        foreach (var promo in promotions)
            promo.ClearViewed();
        await Task.WhenAll(_promoDataList.Select(page => page.Preload()));
        UpdatePromoList();
        _promoList.SetIndex(0);
        Storage.Player().LastShowTime = Timestamp.Now;
        SetCurrentPromoViewed();
    }

    /// <summary>Called for clicks beside the pages. Closes the screen, but only if it has no arrows, because the player may have missed one.</summary>
    public override void OutsideClick()
    {
        if (!HasArrows)
            base.OutsideClick();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(HasArrows ? WidthWithArrows : WidthAlone));

    /// <summary>Returns the promotions of all pages: the requested one first, then other running ones, then those that will return soon.</summary>
    static PromoBehaviour[] GetPromotions(PromoBehaviour? requested)
    {
        var location = WorldController.Instance?.CurrentPromoLocation ?? PromoLocationType.Home;
        var others = PromoSystem.GetActivePromosForMainScreen(location).Concat(PromoSystem.GetCooldownedPromos(location))
            .Where(promo => promo != requested && !promo.Data.otherSettings.promoLayout.IsNull());
        return requested == null ? [.. others] : [requested, .. others];
    }

    PromoBehaviour? GetPromo(int page) => (_promoList.curCollection[page] as PromoView.Data)?.promo;

    void OnLeftClick() => _promoList.SmoothScrollTo(_promoList.index > 0 ? _promoList.index - 1 : _promoList.count - 1);

    void OnRightClick() => _promoList.SmoothScrollTo(_promoList.index < _promoList.count - 1 ? _promoList.index + 1 : 0);

    /// <summary>Removes the pages of offers that have ended or that the player no longer needs. Closes the screen if no page is left.</summary>
    void UpdatePromoList()
    {
        // Offers that have ended have no progress.
        PromoView.Data[] pages = [.. _promoDataList.Where(page => page.promo is { Progress.IsUnneeded: false })];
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

    void SetCurrentPromoViewed()
    {
        if (Current?.promoData is { promo: { } promo } page)
            promo.OnPromoWindowShow(page.autoshow);
    }

    /// <summary>Contains the list of pages, so that they open and close together, like one window.</summary>
    sealed class Pages(PromoScreen screen) : UIComponent, IWindow, IPointerClick
    {
        public Action? Closing => screen.Close;

        /// <summary>Handles clicks that no page has handled. One beside the open page counts as a click on the arrow there, if there is one.</summary>
        public void OnPointerClick(PointerEvent e)
        {
            // The position is relative to the centre of the open page.
            if (!Rect.FromScreen(e.Position, out var position))
                return;
            bool isLeftOfPage = position.X <= -PageSize.X / 2, isRightOfPage = position.X >= PageSize.X / 2;
            bool isAboveOrBelow = MathF.Abs(position.Y) >= PageSize.Y / 2;
            if (isLeftOfPage && screen.HasArrows)
                screen.OnLeftClick();
            else if (isRightOfPage && screen.HasArrows)
                screen.OnRightClick();
            else if (isLeftOfPage || isRightOfPage || isAboveOrBelow)
                screen.OutsideClick();
        }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public Timestamp LastShowTime;
    }

    sealed class Storage : LocalStorage.LocalStorageData<PromoScreen, StorageData>;
}
