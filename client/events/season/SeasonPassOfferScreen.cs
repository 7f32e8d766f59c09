using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Offers the golden pass: alone and, for a limited time, in a starter pack with other items. The result is null if the player buys nothing.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassOfferScreen : PopupScreen<PurchaseResult?>, IScreenSetup<ScreenType>
{
    const float CardHeight = 396, SimpleWidth = 500;

    /// <summary>The distance from the lower edge of an offer's card to the middle of its button.</summary>
    public const float ButtonY = 72;

    static readonly Lkey Header = "The Golden Side";
    static readonly Lkey Perks = "It helps every day, until the season ends:";
    static readonly Lkey Everything = "Everything on the golden side is yours, even on lanterns that are lit already.";
    static readonly Lkey StarterPack = "With a welcome present";

    /// <summary>The perks of the golden pass, and the cards of the offers below them.</summary>
    readonly Panel _offers;

    /// <summary>The character beside the offers while no starter pack is on sale. <see cref="Setup"/> replaces this small picture with a sharp one.</summary>
    readonly Figure _person = new(App.Assets.Get<Sprite>("victoria"), 620);

    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _perksList =
        new(() => new SeasonPassOfferItemView()) { container = new Row { Gap = 24, Align = new(.5f) } };
    readonly Image _simpleOfferTicket = Icons.Image("seasonTicket", 170);
    readonly SeasonPassStarterPackCard _starterPackBlock;

    /// <summary>The starter pack on the screen, or null.</summary>
    SeasonPassBankOfferPromoData? _activeStarterPack;

    /// <summary>The screen from which the player has come, for analytics.</summary>
    ScreenType _source;

    public SeasonPassOfferScreen() : base(Header, 1300, 830)
    {
        BuySimpleOfferButton = CreateBuyButton(() => SeasonPass.InstanceReadonly.progress?.data.simpleOffer);
        BuyStarterPackButton = CreateBuyButton(() => _activeStarterPack);
        _starterPackBlock = new(StarterPack, BuyStarterPackButton);
        _offers = CreateOffers();
        Content.Add(new Panel
        {
            With = [new ShapeImage { Shape = new DuskShape(34) }, new Mask()],
            Children = [_person.In(Anchor.BottomLeft, new(-100, 0, 0, 16)), _offers.In(Anchor.Fill)]
        }.In(Anchor.Fill, new(14, 14, 14, 10)));
        Children = [Tooltip];
        this.SubscribeToOffers(Refresh).To<Inventory>().To<SeasonPass>();
    }

    public BlockButton BuySimpleOfferButton { get; }
    public BlockButton BuyStarterPackButton { get; }
    public SeasonPassPerkTooltip Tooltip { get; } = new();

    /// <summary>Opens the screen, and then explains one of the perks.</summary>
    /// <param name="perkType">The perk, or <see cref="PerkType.None"/> to explain none.</param>
    public static async Task Show(ScreenType source, PerkType perkType)
    {
        var screen = await ScreenController.Screen<SeasonPassOfferScreen>().Show(source);
        if (perkType == PerkType.None)
            return;
        using var busy = screen.Lock();
        // A short pause, so that the player sees the whole offer first.
        await .3f;
        if (screen._perksList.Find(view => view.GetPerkType() == perkType) is { } perk)
            screen.ShowTooltip(perk);
    }

    public async Task Setup(ScreenType source)
    {
        _source = source;
        var season = SeasonPass.InstanceReadonly.progress!.data;
        // The tooltips of locked perks say that these need the golden pass.
        _perksList.SetData(season.awardsData.GetPerksMaxLevelMap().Select(entry =>
            new SeasonPassRewardsTab.AwardPerkData(entry.Key, entry.Value) { state = SeasonPassAwardView.AwardItemState.Locked }));
        ShowSimpleOffer(season);
        ShowStarterPack(season);
        AnalyticsEvent.SeasonPassTicketWindowView($"{source}").ClientTrack();
        _person.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
    }

    public void ShowTooltip(SeasonPassOfferItemView view) => Tooltip.Show(view.Rect, view.AwardData);

    /// <summary>Called when the season, the wallet or an offer changes. Closes the screen if the player can't buy the pass any more.</summary>
    void Refresh()
    {
        if (SeasonPass.InstanceReadonly.progress is not { completed: false, HasGoldenPass: false } season)
        {
            Close();
            return;
        }
        // Removes a starter pack whose sale is over. One whose sale begins now appears only when the screen is opened again.
        bool isPackOver = _activeStarterPack != null && GetIfRunning(_activeStarterPack) == null;
        if (isPackOver)
            ShowStarterPack(season.data);
    }

    /// <summary>Shows the offer for the pass alone. Some seasons may sell it only in a starter pack.</summary>
    void ShowSimpleOffer(SeasonPassData season)
    {
        // Each season can have its own ticket. If its picture isn't loaded, the general one stays.
        _simpleOfferTicket.Sprite = season.goldenPassItem.icon.GetSprite() ?? _simpleOfferTicket.Sprite;
        BuySimpleOfferButton.Object.Active = season.simpleOffer != null;
        BankPackage.SetPackageCost(BuySimpleOfferButton, season.simpleOffer?.productId ?? "");
    }

    /// <summary>Shows the starter pack that is on sale, if any. A discounted one takes precedence.</summary>
    void ShowStarterPack(SeasonPassData season)
    {
        var discount = GetIfRunning(season.starterPackDiscount);
        _activeStarterPack = discount ?? GetIfRunning(season.starterPack);
        bool hasPack = _activeStarterPack != null;
        _starterPackBlock.Object.Active = hasPack;
        _person.Object.Active = !hasPack;
        // If the person is visible, the offers are further to the right.
        _offers.Rect.Position = new(hasPack ? 0 : 190, 0);
        if (_activeStarterPack != null)
            _starterPackBlock.SetData(season, _activeStarterPack, isDiscounted: discount != null);
    }

    /// <summary>Returns the offer if it is on sale now, otherwise null.</summary>
    static SeasonPassBankOfferPromoData? GetIfRunning(SeasonPassBankOfferPromoData? offer) =>
        offer is { DryRun: false } && Promotions.InstanceReadonly.progress.ContainsKey(offer) ? offer : null;

    Panel CreateOffers()
    {
        var perks = new Column
        {
            Gap = 9,
            Align = new(.5f, 1),
            Children = [Lettering.Outlined("", 34).Localized(Perks).Centred().Sized(1154, 50), _perksList.container.Sized(height: 168)]
        };
        var cards = new Row { Gap = 32, Align = new(.5f), Children = [CreateSimpleCard(), _starterPackBlock] };
        return new() { Children = [perks.In(Anchor.Fill, new(0, 53, 0, 0)), cards.Sized(height: CardHeight).In(Anchor.FillBottom, new(0, 0, 0, 46))] };
    }

    /// <summary>Creates the card that offers the golden pass alone.</summary>
    Panel CreateSimpleCard() => new Panel
    {
        With = [new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8).Drawn()],
        Children =
        [
            _simpleOfferTicket.On(Anchor.Top, y: 82),
            Lettering.Plain("", 26).Localized(Everything).Centred(1.2f).Sized(SimpleWidth - 56, 110).On(Anchor.Top, y: 212),
            BuySimpleOfferButton.On(Anchor.Bottom, y: ButtonY)
        ]
    }.Sized(SimpleWidth, CardHeight);

    BlockButton CreateBuyButton(Func<SeasonPassBankOfferPromoData?> offer) =>
        new BlockButton(Tone.Honey, radius: 28) { FontSize = 44, IgnoresDoubleClicks = true, Clicked = () => Buy(offer()).Forget() }.Sized(360, 96);

    async Task Buy(SeasonPassBankOfferPromoData? offer)
    {
        if (offer == null || SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        AnalyticsEvent.SeasonPassBuyTicket($"{_source}", season.lastCompletedStage, offer.platformPurchaseId, season.PlayerTimeFromStart).ClientTrack();
        await IAPManager.Instance.BuyProductId(new() { id = offer.itemId, screen = this, location = LocationType.SeasonPass });
    }
}
