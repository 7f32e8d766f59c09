using Corvane.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen in which the player buys chests with decorations. Chests cost compasses, and each decoration is built immediately.</summary>
public sealed class ArchitectureBureauScreen : PurseScreen, IScreenSetup, IPreventPromoScreen
{
    const float Gap = 40, CardsTop = 190;

    /// <summary>The margins of the counters in the two lines at the top of the screen. The close button is to the right of the first line.</summary>
    const float FirstLine = 32, SecondLine = 104, CounterRight = 122;

    static readonly Lkey Header = "Architecture Bureau";

    readonly Figure _architect = new Figure(App.Assets.Get<Sprite>("william"), 860).OnFoot(212, 1240);
    readonly SimpleList<BureauItemView, SurpriseDecorChest> _bureauItems =
        new(() => new BureauItemView()) { container = new Row { Gap = Gap } };
    readonly BureauItemTooltip _bureauItemTooltip = new() { position = TooltipPosition.Bottom };
    readonly StorageCount _barn = new();
    readonly Row _compasses = new() { Gap = 42, Rect = { Size = new(390, 64) } };

    public ArchitectureBureauScreen() : base(new(-CounterRight, -FirstLine))
    {
        var bureau = ArchitectureBureauData.Instance;
        var tip = new RoundButton(Tone.Sky, "info") { Clicked = () => ShowTipScreen().Forget() };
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
        var models = chests.Select(BureauItemView.GetPictured).OfType<CitySurpriseDecorSlotData>()
            .Select(decor => App.Assets.LoadAsync<Model>(decor.uiView.guid));
        await Task.WhenAll([.. models, LoadArchitect()]);
        _bureauItemTooltip.Close();
        _bureauItems.SetData(chests);
    }

    /// <summary>Returns the card of the first chest that costs golden compasses, or null.</summary>
    public BureauItemView? GetChestForGoldCompass()
    {
        var gold = ItemStack.SpecialItem(ArchitectureBureauData.Instance.goldCompass, 1);
        return ChestCards.FirstOrDefault(card => card.Chest.cost.EqualsType(gold));
    }

    /// <summary>Opens the bureau, and points at the chests that can give the player golden compasses.</summary>
    public static async Task ShowGoldCompassTutorial()
    {
        var screen = await ScreenController.LeaveFor(() => ScreenController.Screen<ArchitectureBureauScreen>().Show());
        await TutorialSystem.Start(screen.NotEnoughGoldCompassTutorial);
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
        // Keeps the counters from including the rewards before they have flown there.
        var rewards = new FakeStack([.. response.rewards]).Fly();
        await GameSceneBureau.OpenSurpriseDecorChest(new(chest, response.decorData!, response.duplicate, rewards), this);
        if (active)
            _bureauItems.SetData(ArchitectureBureauData.Instance.chests);
    }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.Create(DetailType.OpenBureauWindow, LocationType.Main).ClientTrack();
        return base.OnOpen();
    }

    protected override void Arrange()
    {
        int count = ArchitectureBureauData.Instance.chests.Length;
        float width = count * (BureauItemView.Width + Gap) - Gap, free = ScreenWidth - width;
        // In narrow windows, there is no space for the architect beside the cards.
        bool hasArchitect = free > 340;
        _architect.Object.Active = hasArchitect;
        _bureauItems.container.Sized(width, BureauItemView.Height).In(Anchor.TopLeft, new(hasArchitect ? free - 76 : free / 2, CardsTop, 0, 0));
        ArrangeCounters();
    }

    /// <summary>Positions the counters for compasses and the barn. Those that don't fit beside the title are in a second line.</summary>
    void ArrangeCounters()
    {
        bool fitsCompasses = ScreenWidth > 1860;
        _compasses.In(Anchor.TopRight, fitsCompasses ? new(0, FirstLine, 888, 0) : new(0, SecondLine, CounterRight, 0));
        _barn.In(Anchor.TopRight, MainScreen.IsNarrow
            ? new(0, SecondLine, CounterRight + _compasses.Rect.Size.X + Gap, 0)
            : new(0, FirstLine, CounterRight + PurseWidth, 0));
    }

    /// <summary>Points at the buttons of all chests that can give the player golden compasses, until the player clicks somewhere.</summary>
    async Task NotEnoughGoldCompassTutorial()
    {
        var bureau = ArchitectureBureauData.Instance;
        // Some chests give a golden compass instead of a decoration that the player already has.
        bool GivesGoldCompass(SurpriseDecorChest chest) =>
            chest.RarityKeys.Any(rarity => bureau.GetExchange(rarity).itemId == bureau.goldCompass.itemId);
        var cards = ChestCards.Where(card => GivesGoldCompass(card.Chest)).ToArray();
        if (cards.Length == 0)
            return;
        var step = TutorialSteps.AnyTap(allow: true);
        foreach (var card in cards)
            step = step.AddArrow(card.BuyChestButton.Object);
        await step;
    }

    void ShowCosts()
    {
        foreach (var card in ChestCards)
            card.ShowCost();
    }

    async Task ShowTipScreen()
    {
        _bureauItemTooltip.Close();
        await ScreenController.Screen<ArchitectureBureauTipScreen>().Show();
    }

    async Task LoadArchitect() => _architect.Person = await App.Assets.LoadAsync<Sprite>("williamFigure");
}
