using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Offers the golden pass: alone and, for a limited time, in a package with other items.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassOfferScreen : UIScreen<PurchaseResult?>, IScreenSetup<ScreenType>
{
    const float Width = 1300, Height = 830, Inside = Width - 56, CardHeight = 396, SimpleWidth = 500, StarterWidth = 640;

    static readonly Lkey Header = "The Golden Side";
    static readonly Lkey Perks = "It helps every day, until the season ends:";
    static readonly Lkey Everything = "Everything on the golden side is yours, even on lanterns that are lit already.";
    static readonly Lkey StarterPack = "With a welcome present";

    readonly Popup _popup = new("", Width, Height);

    /// <summary>The picture of a character. It is shown in place of the package while no package is on sale.</summary>
    readonly Figure _person = new(App.Assets.Get<Sprite>("victoria"), 620);

    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _perksList = Row(), _starterPackOtherAwardsList = Row();
    readonly Image _simpleOfferTicket = Icons.Image("seasonTicket", 170), _starterPackTicket = Icons.Image("seasonTicket", 150);
    readonly Panel _starterPackBlock, _offers = new();
    readonly ShapeImage _starterPackBg = new() { TakesPointers = false };
    readonly StruckText _starterPackOldPrice = new("", 34);
    SeasonPassBankOfferPromoData? _activeStarterPack;
    ScreenType _source;

    public SeasonPassOfferScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        BuySimpleOfferButton = BuyButton(() => SeasonPass.InstanceReadonly.progress?.data.simpleOffer);
        BuyStarterPackButton = BuyButton(() => _activeStarterPack);

        var simple = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8), TakesPointers = false }],
            Rect = { Size = new(SimpleWidth, CardHeight) }
        };
        simple.Add(
            _simpleOfferTicket.Around(SimpleWidth / 2, 82),
            Lettering.Plain("", 26).Localized(Everything).Centred(1.2f).Around(SimpleWidth / 2, 212, SimpleWidth - 56, 110),
            BuySimpleOfferButton.Around(SimpleWidth / 2, 324, 360, 96));

        _starterPackBlock = new() { With = [_starterPackBg], Rect = { Size = new(StarterWidth, CardHeight) } };
        _starterPackBlock.Add(
            new Ribbon("", Tone.Berry, 30, 320).Localized(StarterPack).Around(StarterWidth / 2, 2),
            _starterPackTicket.Around(96, 156),
            new Glyph("add", 40) { Color = Palette.Mocha }.Around(190, 156),
            _starterPackOtherAwardsList.container.Around(410, 156, 400, 168),
            _starterPackOldPrice.Around(110, 324),
            BuyStarterPackButton);

        var walk = new Panel { With = [new ShapeImage { Shape = new DuskShape(34) }, new Mask()] }.At(14, 14, Inside, Height - 64);
        _offers.Add(
            Lettering.Outlined("", 34).Localized(Perks).Centred().Around(Inside / 2, 78, Inside - 90, 50),
            _perksList.container.Around(Inside / 2, 196, Inside, 168),
            new Panel { With = [new Row { Gap = 32, Align = new(.5f) }], Children = [simple, _starterPackBlock] }.Around(Inside / 2, 522, Inside, CardHeight));
        walk.Add(_person.OnFoot(210, Height - 80), _offers);
        _popup.Content.Add(walk);
        Children = [_popup, Tooltip];
        this.SubscribeToOffers(Refresh).To<Inventory>().To<SeasonPass>();
    }

    /// <summary>The button that buys only the golden pass, for real money.</summary>
    public BlockButton BuySimpleOfferButton { get; }

    /// <summary>The button that buys a package with the golden pass and other items, for real money.</summary>
    public BlockButton BuyStarterPackButton { get; }

    public SeasonPassPerkTooltip Tooltip { get; } = new();

    /// <summary>Opens the offer.</summary>
    /// <param name="source">The screen from which the player comes.</param>
    /// <param name="perkType">The perk to explain at once, or <see cref="PerkType.None"/>.</param>
    public static async Task Show(ScreenType source, PerkType perkType)
    {
        var screen = await ScreenController.Screen<SeasonPassOfferScreen>().Show(source);
        if (perkType == PerkType.None)
            return;
        using var busy = screen.Lock();
        await .3f;
        if (screen._perksList.Find(view => view.GetPerkType() == perkType) is { } perk)
            screen.ShowTooltip(perk);
    }

    public async Task Setup(ScreenType source)
    {
        _source = source;
        var season = SeasonPass.InstanceReadonly.progress!.data;
        _perksList.SetData(season.awardsData.GetPerksMaxLevelMap().Select(entry =>
            new SeasonPassRewardsTab.AwardPerkData(entry.Key, entry.Value) { state = SeasonPassAwardView.AwardItemState.Locked }));
        _simpleOfferTicket.Sprite = _starterPackTicket.Sprite = season.goldenPassItem.icon.GetSprite() ?? _simpleOfferTicket.Sprite;
        BuySimpleOfferButton.Object.Active = season.simpleOffer != null;
        BankPackage.SetPackageCost(BuySimpleOfferButton, season.simpleOffer?.productId ?? "");
        ShowStarterPack(season);
        AnalyticsEvent.SeasonPassTicketWindowView($"{source}").ClientTrack();
        _person.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
    }

    public void ShowTooltip(SeasonPassOfferItemView view) => Tooltip.Show(view.Rect, view.AwardData);

    /// <summary>Closes the screen if the season is over or the player has the golden pass. Otherwise updates the package, whose sale may be over.</summary>
    void Refresh()
    {
        if (SeasonPass.InstanceReadonly.progress is not { completed: false, HasGoldenPass: false } season)
            Close();
        else if (_activeStarterPack != null && Running(_activeStarterPack) == null)
            ShowStarterPack(season.data);
    }

    /// <summary>Shows the package that contains the golden pass and more items, if one is on sale. A discounted package takes precedence.</summary>
    void ShowStarterPack(SeasonPassData season)
    {
        var discount = Running(season.starterPackDiscount);
        _activeStarterPack = discount ?? Running(season.starterPack);
        bool isAlone = _activeStarterPack == null;
        (_starterPackBlock.Object.Active, _person.Object.Active) = (!isAlone, isAlone);
        _offers.At(isAlone ? 190 : 0, 0, Inside, Height - 64);
        if (_activeStarterPack is not { } pack)
            return;
        _starterPackBg.Shape = new BlockShape(discount != null ? SeasonPassAwardGoldenView.Gold : Palette.Card with { Face = Palette.Paper }, 34, 8)
        {
            Ring = discount != null ? Tone.Honey.Face : null
        };
        bool isLess = _starterPackOldPrice.Object.Active = discount != null && discount.baseProductId != "";
        BuyStarterPackButton.Around(StarterWidth / 2 + (isLess ? 60 : 0), 324, 360, 96);
        BankPackage.SetPackageCost(_starterPackOldPrice, pack.baseProductId);
        BankPackage.SetPackageCost(BuyStarterPackButton, pack.productId);
        var feed = GlobalConfigs.Instance.items.goldenFeed;
        _starterPackOtherAwardsList.SetData(
            from stack in pack.Items.Select(part => part.item)
            where stack.exists && stack.itemId != season.goldenPassItem.itemId
            orderby stack.itemId == feed?.itemId descending
            select new SeasonPassRewardsTab.AwardStackData(stack) { state = SeasonPassAwardView.AwardItemState.Locked });
    }

    static SeasonPassBankOfferPromoData? Running(SeasonPassBankOfferPromoData? offer) =>
        offer is { DryRun: false } && Promotions.InstanceReadonly.progress.ContainsKey(offer) ? offer : null;

    BlockButton BuyButton(Func<SeasonPassBankOfferPromoData?> offer) =>
        new(Tone.Honey, radius: 28) { FontSize = 44, IgnoresDoubleClicks = true, Clicked = () => Buy(offer()).Forget() };

    async Task Buy(SeasonPassBankOfferPromoData? offer)
    {
        if (offer == null || SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        AnalyticsEvent.SeasonPassBuyTicket($"{_source}", season.lastCompletedStage, offer.platformPurchaseId, season.PlayerTimeFromStart).ClientTrack();
        await IAPManager.Instance.BuyProductId(new() { id = offer.itemId, screen = this, location = LocationType.SeasonPass });
    }

    static SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> Row() =>
        new(() => new SeasonPassOfferItemView()) { container = new Panel { With = [new Row { Gap = 24, Align = new(.5f) }] } };
}
