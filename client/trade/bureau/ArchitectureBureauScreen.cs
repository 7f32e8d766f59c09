using Corvane.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen in which the player buys chests with decorations. Chests cost compasses, and each decoration is built immediately.</summary>
public sealed partial class ArchitectureBureauScreen : PurseScreen, IScreenSetup, IPreventPromoScreen
{
    const float Gap = 40, CardsTop = 190, CardsRight = 76, ArchitectWidth = 340;

    /// <summary>The widths that the title and the counters need in the first line at the top of the screen, in UI units.</summary>
    const float TitleWidth = 582, CompassesWidth = 390, BarnWidth = 198;

    /// <summary>The margins of the counters in the two lines at the top of the screen. The close button is to the right of the first line.</summary>
    const float FirstLine = 32, SecondLine = 104, CounterRight = 122;

    static readonly Lkey Header = "Architecture Bureau";

    readonly Figure _architect = new Figure(App.Assets.Get<Sprite>("william"), 860).OnFoot(212, 1240);
    readonly SimpleList<BureauItemView, SurpriseDecorChest> _bureauItems = new(() => new BureauItemView()) { container = new Row { Gap = Gap } };
    readonly BureauItemTooltip _bureauItemTooltip = new() { position = TooltipPosition.Bottom };
    readonly StorageCount _barn = new();
    readonly Row _compasses = new() { Gap = 42 };

    public ArchitectureBureauScreen() : base(new(-CounterRight, -FirstLine))
    {
        var bureau = ArchitectureBureauData.Instance;
        var tip = new RoundButton(Tone.Sky, "info") { Clicked = ShowTipScreen };
        _compasses.Add(
            new ResourceCount(ItemStack.SpecialItem(bureau.silverCompass, 1), 156),
            new ResourceCount(ItemStack.SpecialItem(bureau.goldCompass, 1), 156));
        Body.Add(
            _architect,
            _bureauItems.container,
            new PierShape(44).Drawn().Sized(height: 120).In(Anchor.FillBottom),
            new TitleBoard("", 48, 340) { LongestText = 480 }.Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _compasses.Sized(CompassesWidth, 64),
            _barn,
            CreateCloseButton(),
            tip.In(Anchor.BottomLeft, new(32, 0, 0, 26)),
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
        // Keeps the counters from including the rewards before they have flown there. The next call disposes it.
        var rewards = new FakeStack([.. response.rewards]).Fly();
        await GameSceneBureau.OpenSurpriseDecorChest(new(chest, response.decorData!, response.duplicate, rewards), this);
        // For a new decoration, the player has left the screen, and sees it in the town.
        if (active)
            _bureauItems.SetData(ArchitectureBureauData.Instance.chests);
    }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenBureauWindow, LocationType.Main).ClientTrack();

    protected override void Arrange()
    {
        int count = ArchitectureBureauData.Instance.chests.Length;
        float width = count * (BureauItemView.Width + Gap) - Gap;
        // In narrow windows, there is no space for the architect, and the cards are in the middle.
        bool hasArchitect = ScreenWidth - width > ArchitectWidth;
        _architect.Object.Active = hasArchitect;
        _bureauItems.container.Sized(width, BureauItemView.Height)
            .In(hasArchitect ? Anchor.TopRight : Anchor.Top, new(0, CardsTop, hasArchitect ? CardsRight : 0, 0));
        ArrangeCounters();
    }

    /// <summary>Positions the counters for compasses and the barn. Those that don't fit between the title and the purse are in a second line.</summary>
    void ArrangeCounters()
    {
        float barnRight = CounterRight + PurseWidth, compassesRight = barnRight + BarnWidth;
        bool fitsCompasses = ScreenWidth > TitleWidth + CompassesWidth + compassesRight;
        _compasses.In(Anchor.TopRight, fitsCompasses ? new(0, FirstLine, compassesRight, 0) : new(0, SecondLine, CounterRight, 0));
        _barn.In(Anchor.TopRight, MainScreen.IsNarrow
            ? new(0, SecondLine, CounterRight + CompassesWidth + Gap, 0)
            : new(0, FirstLine, barnRight, 0));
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
