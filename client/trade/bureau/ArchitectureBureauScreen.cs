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
    /// <summary>The gap between two cards, and the width of both counters for compasses.</summary>
    const float Gap = 40, CompassesWidth = 390;

    static readonly Lkey Header = "Architecture Bureau";

    /// <summary>The architect, to the left of the cards. He has a small picture until <see cref="Setup"/> has loaded the large one.</summary>
    readonly Figure _architect = new Figure(App.Assets.Get<Sprite>("william"), height: 860).OnFoot(212, 1240);
    readonly SimpleList<BureauItemView, SurpriseDecorChest> _bureauItems = new(() => new BureauItemView()) { container = new Row { Gap = Gap } };
    readonly BureauItemTooltip _bureauItemTooltip = new() { position = TooltipPosition.Bottom };
    readonly StorageCount _barn = new();
    readonly Row _compasses = new() { Gap = 42 };

    public ArchitectureBureauScreen()
    {
        var bureau = ArchitectureBureauData.Instance;
        foreach (var compass in (SpecialItemData[])[bureau.silverCompass, bureau.goldCompass])
            _compasses.Add(new ResourceCount(ItemStack.SpecialItem(compass, 1), width: 156));
        Body.Add(
            _architect,
            _bureauItems.container,
            new PierShape(44).Drawn().Sized(height: 120).In(Anchor.FillBottom),
            new TitleBoard("", minWidth: 340) { LongestText = 480 }.Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _compasses.Sized(CompassesWidth, 64),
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
        await Task.WhenAll(chests.Select(chest => chest.GetPictured()).OfType<CitySurpriseDecorSlotData>()
            .Select(decor => App.Assets.LoadAsync<Model>(decor.uiView.guid)));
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

    public async Task BuyChest(BureauItemView card)
    {
        if (Locked)
            return;
        using var busy = Lock();
        _bureauItemTooltip.Close();
        var chest = card.Chest;
        if (!await UserGlobal.EnsureEnough([chest.cost], LocationType.Bureau))
            return;
        chest.cost.PlaySpendResources();
        DropSystem.FlyPayment([chest.cost], card.Rect.ScreenAt(.5f, .5f), this);
        var response = await new PlayerCity.BuyBureauChest { chest = chest };
        // The counters leave out the rewards until the next call has shown them and disposed this.
        var rewards = new FakeStack([.. response.rewards]).Fly();
        await GameSceneBureau.OpenSurpriseDecorChest(new(chest, response.decorData!, response.duplicate, rewardFakeStack: rewards), this);
        // A new decoration has taken the player to the town.
        if (active)
            _bureauItems.SetData(ArchitectureBureauData.Instance.chests);
    }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenBureauWindow, LocationType.Main).ClientTrack();

    protected override void Arrange()
    {
        const float architectWidth = 340;
        float width = ArchitectureBureauData.Instance.chests.Length * (BureauItemView.Width + Gap) - Gap;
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
        const float titleWidth = 582, barnWidth = 198;
        bool fitsBoth = ScreenWidth > titleWidth + CompassesWidth + barnWidth + PurseWidth + PurseRight;
        _compasses.In(Anchor.TopRight, fitsBoth ? BesidePurse(barnWidth) : BelowPurse(0));
        _barn.In(Anchor.TopRight, MainScreen.IsNarrow ? BelowPurse(CompassesWidth + Gap) : BesidePurse(0));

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
