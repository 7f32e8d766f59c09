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
    const float Gap = 40;

    static readonly Lkey Header = "Architecture Bureau";

    /// <summary>The architect, to the left of the cards. He has a small picture until <see cref="Setup"/> has loaded the large one.</summary>
    readonly Figure _architect = new Figure(App.Assets.Get<Sprite>("william"), 860).OnFoot(212, 1240);
    readonly SimpleList<BureauItemView, SurpriseDecorChest> _bureauItems = new(() => new BureauItemView()) { container = new Row { Gap = Gap } };
    readonly BureauItemTooltip _bureauItemTooltip = new() { position = TooltipPosition.Bottom };
    readonly StorageCount _barn = new();
    readonly Row _compasses = new() { Gap = 42 };

    public ArchitectureBureauScreen()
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
            _compasses,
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
        // A new decoration has taken the player to the town.
        if (active)
            _bureauItems.SetData(ArchitectureBureauData.Instance.chests);
    }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenBureauWindow, LocationType.Main).ClientTrack();

    protected override void Arrange()
    {
        const float top = 190, right = 76, architectWidth = 340;
        int count = ArchitectureBureauData.Instance.chests.Length;
        float width = count * (BureauItemView.Width + Gap) - Gap;
        // In narrow windows, there is no space for the architect, and the cards are in the middle.
        bool hasArchitect = ScreenWidth - width > architectWidth;
        _architect.Object.Active = hasArchitect;
        _bureauItems.container.Sized(width, BureauItemView.Height)
            .In(hasArchitect ? Anchor.TopRight : Anchor.Top, new(0, top, hasArchitect ? right : 0, 0));
        ArrangeCounters();
    }

    /// <summary>Positions the counters for compasses and the barn. Those that don't fit between the title and the purse are in a second line.</summary>
    void ArrangeCounters()
    {
        // How much of the first line each part needs, and the top of the second one, in UI units.
        const float titleWidth = 582, compassesWidth = 390, barnWidth = 198, secondLine = 104;
        float barnRight = PurseRight + PurseWidth, compassesRight = barnRight + barnWidth;
        bool fitsBarn = !MainScreen.IsNarrow, fitsBoth = ScreenWidth > titleWidth + compassesWidth + compassesRight;
        _compasses.Sized(compassesWidth, 64)
            .In(Anchor.TopRight, fitsBoth ? new(0, PurseTop, compassesRight, 0) : new(0, secondLine, PurseRight, 0));
        _barn.In(Anchor.TopRight, fitsBarn ? new(0, PurseTop, barnRight, 0) : new(0, secondLine, PurseRight + compassesWidth + Gap, 0));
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
