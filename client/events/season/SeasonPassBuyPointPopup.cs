namespace Corvane.Gui.Events;

/// <summary>A banner over another screen that advertises the golden pass. Its button replaces that screen with the offer.</summary>
/// <remarks>SeasonPassBuyPointController shows it when a suitable screen opens, and hides it when any screen closes.</remarks>
public sealed class SeasonPassBuyPointPopup : SlidingBanner
{
    /// <summary>What the golden pass offers, by the type of the screen below the banner. The texts are in content/season.json.</summary>
    static readonly LkeyCollection<ScreenType> Titles = [];

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _topText = Lettering.Plain("", 30).LeftAligned(smallest: 24, spacing: 1.1f);

    /// <summary>The screen below the banner. Null while the banner is hidden, and after the first click on its button.</summary>
    UIScreen? _screen;

    /// <summary>The perk that would help on the screen below the banner, so that the offer explains it. <see cref="PerkType.None"/> for no perk.</summary>
    PerkType _perkType;

    public SeasonPassBuyPointPopup() : base(Anchor.TopLeft, width: 560, height: 124, x: 24, top: 24)
    {
        BuyButton = new BlockButton(Tone.Honey, radius: 22)
        {
            FontSize = 32,
            Icon = "seasonTicket",
            IgnoresDoubleClicks = true,
            Clicked = () => OnBuyClick().Forget()
        };
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 8) }, new TouchArea()];
        Children =
        [
            _icon.Sized(112, 112).On(Anchor.Left, 70, 4),
            _topText.Sized(284, 88).On(Anchor.Left, 278, 4),
            BuyButton.Sized(112, 78).On(Anchor.Right, 74, 3)
        ];
    }

    public static SeasonPassBuyPointPopup Instance => TooltipOverlayCanvas.Instance.GetPart<SeasonPassBuyPointPopup>();

    public BlockButton BuyButton { get; }

    /// <param name="data">What the season's record says about this type of screen.</param>
    /// <param name="screen">The screen that has just opened.</param>
    public void Show(SeasonPassData.BuyPointsData data, UIScreen screen)
    {
        _screen = screen;
        _perkType = data.perkType;
        _icon.Show(data.icon.GetSprite());
        _topText.Localized(Titles[screen.screenType]);
        SlideIn();
    }

    public override void Hide()
    {
        _screen = null;
        base.Hide();
    }

    protected override void OnEnable() => OwnWhileEnabled(SeasonPass.Follow(OnSeasonPassChange));

    /// <summary>Hides the banner as soon as the season's time is over. The season can then be completed.</summary>
    void OnSeasonPassChange()
    {
        if (SeasonPass.InstanceReadonly is not { IsActive: true, CanBeCompleted: false })
            Hide();
    }

    /// <summary>Closes the screen below the banner, which also hides the banner. Then opens the offer for the golden pass.</summary>
    async Task OnBuyClick()
    {
        if (Utils.Take(ref _screen) is not { } screen)
            return;
        await ScreenController.Instance.PopScreen(screen);
        await SeasonPassOfferScreen.Show(screen.screenType, _perkType);
    }
}
