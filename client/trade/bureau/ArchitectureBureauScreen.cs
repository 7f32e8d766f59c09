using Corvane.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen in which the player buys chests with decorations. Chests cost compasses, and each decoration is built immediately.</summary>
/// <remarks>ArchitectureBureauScreen.Tutorial.cs shows the player where to get golden compasses.</remarks>
public sealed partial class ArchitectureBureauScreen : PurseScreen, IScreenSetup, IPreventPromoScreen
{
    const float CardGap = 40;

    static readonly Lkey Header = "Architecture Bureau";

    /// <summary>The architect, to the left of the cards. He has a small picture until <see cref="Setup"/> has loaded the large one.</summary>
    readonly Figure _architect = new Figure(App.Assets.Get<Sprite>("william"), height: 860).OnFoot(212, 1240);
    readonly SimpleList<BureauItemView, SurpriseDecorChest> _bureauItems = new(() => new BureauItemView()) { container = new Row { Gap = CardGap } };
    readonly BureauItemTooltip _bureauItemTooltip = new() { position = TooltipPosition.Bottom };
    readonly StorageCount _barn = new();
    readonly Row _compasses = new() { Gap = 42 };

    public ArchitectureBureauScreen()
    {
        foreach (var compass in ArchitectureBureauData.Instance.Compasses)
            _compasses.Add(new ResourceCount(ItemStack.SpecialItem(compass, 1), width: 156));
        Body.Add(
            _architect,
            _bureauItems.container,
            new PierShape(44).Drawn().Sized(height: 120).In(Anchor.FillBottom),
            new TitleBoard("", minWidth: 340) { LongestText = 480 }.Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _compasses,
            _barn,
            CreateCloseButton(),
            new RoundButton(Tone.Sky, "info") { Clicked = ShowTipScreen }.In(Anchor.BottomLeft, new(32, 0, 0, 26)),
            _bureauItemTooltip);
        SubscribeWhenActive(ShowCosts).To<Inventory>();
    }

    public IEnumerable<BureauItemView> ChestCards => _bureauItems.Elements;

    public async Task Setup()
    {
        var chests = ArchitectureBureauData.Instance.chests;
        var architect = App.Assets.LoadAsync<Sprite>("williamFigure");
        // The cards can only draw models that are already loaded.
        var decorations = chests.Select(chest => chest.GetPictured()).OfType<CitySurpriseDecorSlotData>();
        await Task.WhenAll(decorations.Select(decoration => App.Assets.LoadAsync<Model>(decoration.uiView.guid)));
        _architect.Person = await architect;
        _bureauItemTooltip.Close();
        _bureauItems.SetData(chests);
    }

    /// <summary>Opens the tooltip about a chest, or closes it if it is open.</summary>
    public void ShowChestTip(BureauItemView card)
    {
        if (_bureauItemTooltip.Object.Active)
            _bureauItemTooltip.Close();
        else
            _bureauItemTooltip.Show(card.TipButton.Rect, card.Chest);
    }

    /// <summary>Buys the chest on a card, and opens it immediately if the player has paid.</summary>
    public async Task BuyChest(BureauItemView card)
    {
        if (Locked)
            return;
        using var busy = Lock();
        _bureauItemTooltip.Close();
        var chest = card.Chest;
        var response = await UserGlobal.SendRequestIfEnough(
            [chest.cost], new PlayerCity.BuyBureauChest { chest = chest }, LocationType.Bureau,
            onRequestReady: () => DropSystem.FlyPayment([chest.cost], card.Rect.ScreenAt(.5f, .5f), this));
        if (response == null)
            return;
        // Hides the rewards from the counters. OpenSurpriseDecorChest ends this when the player has seen them.
        var hiddenRewards = new FakeStack([.. response.rewards]).Fly();
        await GameSceneBureau.OpenSurpriseDecorChest(new(chest, response.decorData!, response.duplicate, hiddenRewards), this);
    }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenBureauWindow, LocationType.Main).ClientTrack();

    protected override void Arrange()
    {
        const float architectWidth = 340;
        float width = ArchitectureBureauData.Instance.chests.Length * (BureauItemView.Width + CardGap) - CardGap;
        bool hasArchitect = ScreenWidth - width > architectWidth;
        _architect.Object.Active = hasArchitect;
        // In narrow windows, there is no space for the architect, and the cards are in the middle.
        var (anchor, right) = hasArchitect ? (Anchor.TopRight, 76) : (Anchor.Top, 0);
        _bureauItems.container.Sized(width, BureauItemView.Height).In(anchor, new(0, 190, right, 0));
        ArrangeCounters();
    }

    /// <summary>Positions the counters for compasses and the barn to the left of the purse. Those that would cover the title are below the purse.</summary>
    void ArrangeCounters()
    {
        // The space that each part needs, in UI units.
        const float titleWidth = 582, compassesWidth = 390, barnWidth = 198, gap = 40;
        bool fitsBoth = ScreenWidth > titleWidth + compassesWidth + barnWidth + PurseWidth + PurseRight;
        // This is the limit of the main screen, where the barn's counter also moves to a second row.
        bool fitsBarn = !MainScreen.IsNarrow;
        _compasses.Sized(compassesWidth, 64).In(Anchor.TopRight, fitsBoth ? BesidePurse(barnWidth) : BelowPurse(0));
        _barn.In(Anchor.TopRight, fitsBarn ? BesidePurse(0) : BelowPurse(compassesWidth + gap));

        // The parameter is the space for another counter on the right.
        static Edges BesidePurse(float right) => new(0, PurseTop, PurseRight + PurseWidth + right, 0);
        static Edges BelowPurse(float right) => new(0, 104, PurseRight + right, 0);
    }

    void ShowCosts()
    {
        foreach (var card in ChestCards)
            card.ShowCost();
    }

    void ShowTipScreen()
    {
        _bureauItemTooltip.Close();
        ScreenController.Screen<ArchitectureBureauTipScreen>().Show().Forget();
    }
}
