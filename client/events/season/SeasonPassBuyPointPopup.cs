namespace Corvane.Gui.Events;

/// <summary>A banner over another screen that advertises the golden pass. Its button opens the offer.</summary>
public sealed class SeasonPassBuyPointPopup : UIComponent
{
    const float Width = 560, Height = 124, Hidden = Height + 20;

    /// <summary>What the golden pass offers, by the screen on which the banner appears.</summary>
    static readonly LkeyCollection<ScreenType> Titles = new()
    {
        { ScreenType.Default, "The golden side has something for you" },
        { ScreenType.Blast, "The golden side gives more tries" },
        { ScreenType.Field, "Crops ripen sooner with the golden side" },
        { ScreenType.Skin, "There are new looks on the golden side" },
        { ScreenType.Inventory, "The golden side makes room in the barn" },
        { ScreenType.InventoryUpgrade, "The golden side makes room in the barn" },
        { ScreenType.Orderboard, "Orders pay more with the golden side" },
        { ScreenType.BureauOrder, "Orders pay more with the golden side" },
        { ScreenType.Bank, "There are diamonds on the golden side, too" },
        { ScreenType.SeasonPass, "The golden side has something for you" },
        { ScreenType.Manufacture, "The golden side has goods for you" },
        { ScreenType.Factory, "The golden side has goods for you" },
        { ScreenType.Cargoport, "The golden side has something for you" },
        { ScreenType.ChestScreenHydro, "There are baskets on the golden side, too" },
        { ScreenType.Market, "The golden side has goods for you" },
        { ScreenType.Animals, "The golden side has something for you" },
    };

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _topText = Lettering.Plain("", 30).LeftAligned(smallest: 24, spacing: 1.1f);
    Tween? _motion;

    /// <summary>The screen below the banner. Null while the banner is hidden, and after a click on its button.</summary>
    UIScreen? _screen;

    PerkType _perkType;

    public SeasonPassBuyPointPopup()
    {
        Rect.Anchor = Anchor.TopLeft;
        Rect.Size = new(Width, Height);
        Rect.Position = new(24, Hidden);
        BuyButton = new BlockButton(Tone.Honey, radius: 22)
        {
            FontSize = 32,
            Icon = "seasonTicket",
            IgnoresDoubleClicks = true,
            Clicked = () => OnBuyClick().Forget()
        };
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 8) }, new TouchArea()];
        this.Add(_icon.Around(70, 58, 112, 112), _topText.At(136, 14, 284, 88), BuyButton.At(430, 20, 112, 78));
        Object.Active = false;
    }

    public static SeasonPassBuyPointPopup Instance => TooltipOverlayCanvas.Instance.GetPart<SeasonPassBuyPointPopup>();

    public BlockButton BuyButton { get; }

    public bool Opened { get; private set; }

    public void Show(SeasonPassData.BuyPointsData data, UIScreen screen)
    {
        _screen = screen;
        _perkType = data.perkType;
        _icon.Show(data.icon.GetSprite());
        _topText.Localized(Titles[screen.screenType]);
        Opened = Object.Active = true;
        Move(-24, Ease.OutBack);
    }

    public void Hide()
    {
        if (!Opened)
            return;
        Opened = false;
        _screen = null;
        Move(Hidden, Ease.InQuad).OnEnd(_ => this.Alive()?.Object.Active = Opened);
    }

    protected override void OnEnable() => OwnWhileEnabled(SeasonPass.Follow(OnSeasonPassChange));

    Tween Move(float to, Ease ease)
    {
        _motion?.Kill();
        return _motion = this.Animate(Rect.Position.Y, to, .3f, y => Rect.Position = new(24, y), ease).InRealTime();
    }

    void OnSeasonPassChange()
    {
        if (SeasonPass.InstanceReadonly is not { IsActive: true, CanBeCompleted: false })
            Hide();
    }

    /// <summary>Replaces the screen below the banner with the offer for the golden pass.</summary>
    async Task OnBuyClick()
    {
        if (_screen is not { } screen)
            return;
        // Another click while the screen closes must not open a second offer.
        _screen = null;
        await ScreenController.Instance.PopScreen(screen);
        await SeasonPassOfferScreen.Show(screen.screenType, _perkType);
    }
}
