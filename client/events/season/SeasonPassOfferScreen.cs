using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Offers the golden pass: alone and, for a limited time, in a starter pack with other items. The result is that of the purchase, or null.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassOfferScreen : PopupScreen<PurchaseResult?>, IScreenSetup<ScreenType>
{
    /// <summary>The height of both cards, and the distance from their lower edges to the middle of their buttons.</summary>
    public const float CardHeight = 396, ButtonY = 72;

    static readonly Lkey Header = "The Golden Side";
    static readonly Lkey Perks = "It helps every day, until the season ends:";
    static readonly Lkey Everything = "Everything on the golden side is yours, even on lanterns that are lit already.";
    static readonly Lkey StarterPack = "With a welcome present";

    /// <summary>Victoria, the lamplighter of the season. <see cref="Setup"/> replaces this small picture with a sharp one.</summary>
    readonly Figure _lamplighter = new(App.Assets.Get<Sprite>("victoria"), 620);

    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _perksList;
    readonly SeasonPassSimpleOfferCard _simpleOfferBlock;
    readonly SeasonPassStarterPackCard _starterPackBlock;

    /// <summary>The perks of the golden pass, and below them both cards.</summary>
    readonly Panel _offers;

    /// <summary>The starter pack on the screen, or null. If the sale of one begins while the screen is open, it only appears at the next opening.</summary>
    SeasonPassBankOfferPromoData? _activeStarterPack;

    /// <summary>The screen from which the player has come, for analytics.</summary>
    ScreenType _source;

    public SeasonPassOfferScreen() : base(Header, 1300, 830)
    {
        BuySimpleOfferButton = CreateBuyButton(() => SeasonPass.InstanceReadonly.progress?.data.simpleOffer);
        BuyStarterPackButton = CreateBuyButton(() => _activeStarterPack);
        _perksList = new(() => new SeasonPassOfferItemView(ShowTooltip)) { container = new Row { Gap = 24, Align = new(.5f) } };
        _simpleOfferBlock = new(Everything, BuySimpleOfferButton);
        _starterPackBlock = new(StarterPack, BuyStarterPackButton, ShowTooltip);
        _offers = CreateOffers();
        Content.Add(new Panel
        {
            With = [new ShapeImage { Shape = new DuskShape(34) }, new Mask()],
            Children = [_lamplighter.In(Anchor.BottomLeft, new(-100, 0, 0, 16)), _offers.In(Anchor.Fill)]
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
        _simpleOfferBlock.SetData(season);
        ShowStarterPack(season);
        AnalyticsEvent.SeasonPassTicketWindowView($"{source}").ClientTrack();
        _lamplighter.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
    }

    public void ShowTooltip(SeasonPassOfferItemView view) => Tooltip.Show(view.Rect, view.AwardData);

    Panel CreateOffers()
    {
        var title = Lettering.Outlined("", 34).Localized(Perks).Centred().Sized(1154, 50);
        var perks = new Column { Gap = 9, Align = new(.5f, 1), Children = [title, _perksList.container.Sized(height: 168)] };
        var cards = new Row { Gap = 32, Align = new(.5f), Children = [_simpleOfferBlock, _starterPackBlock] }.Sized(height: CardHeight);
        return new() { Children = [perks.In(Anchor.Fill, new(0, 53, 0, 0)), cards.In(Anchor.FillBottom, new(0, 0, 0, 46))] };
    }

    /// <summary>Called when the season, the wallet or an offer changes. Closes the screen if the player can't buy the pass any more.</summary>
    void Refresh()
    {
        if (SeasonPass.InstanceReadonly.progress is not { completed: false, HasGoldenPass: false } season)
            Close();
        else if (_activeStarterPack is { IsOnSale: false })
            ShowStarterPack(season.data);
    }

    /// <summary>Shows the starter pack that is on sale. If there is none, the lamplighter stands to the left of the offers instead.</summary>
    void ShowStarterPack(SeasonPassData season)
    {
        const float roomForLamplighter = 190;
        _activeStarterPack = season.StarterPackOnSale;
        bool hasPack = _activeStarterPack != null;
        _starterPackBlock.Object.Active = hasPack;
        _lamplighter.Object.Active = !hasPack;
        _offers.Rect.Position = new(hasPack ? 0 : roomForLamplighter, 0);
        if (_activeStarterPack != null)
            _starterPackBlock.SetData(season, _activeStarterPack, isDiscounted: _activeStarterPack == season.starterPackDiscount);
    }

    /// <param name="offer">Returns the offer to buy. Called at each click, because the offers on the screen can change.</param>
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
