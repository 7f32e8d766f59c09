using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>The shop for expedition energy, with more offers than the tooltip of the energy counter. Free offers come first.</summary>
public sealed class ExpeditionEnergyScreen : ItemShopScreen, IScreenSetup, ILateUpdate
{
    const int MostInRow = 4;
    const float BlanketLeft = 372, BlanketWidth = 1226, BlanketHeight = 730;

    readonly NewestLoad _figures = new();
    readonly StallWindow _window = new("", StallWindow.Shop) { Rect = { Position = new(0, -46) } };
    readonly Panel _lisa = new(), _speech = new(), _windowContainer = new();
    readonly Grid _rows;

    // These counters are drawn over those of the main screen, which this screen darkens.
    readonly ExpeditionEnergyCount _energy = new() { Rect = { Anchor = Anchor.TopLeft } };
    readonly MoneyCount _money = new();
    readonly CashCount _cash = new();

    public ExpeditionEnergyScreen() : this(new() { CellSize = ItemUIView.Size, Gap = new(20, 10), Align = new(.5f), AlignsLastRow = true })
    {
    }

    ExpeditionEnergyScreen(Grid rows) : this(rows, new() { With = [rows] })
    {
    }

    ExpeditionEnergyScreen(Grid rows, Panel plates) : base(new(() => new ItemUIView { FoodFor = "expeditionEnergy" }) { container = plates })
    {
        _rows = rows;
        _window.Closing = Close;
        var blanket = new Panel { With = [new ShapeImage { Shape = new BlanketShape(Tone.Berry.Face), TakesPointers = false }] };
        plates.Object.Scale = new(.88f);
        blanket.Add(plates.Around(BlanketWidth / 2, BlanketHeight / 2, BlanketWidth, BlanketHeight));
        _window.Content.Add(blanket.At(BlanketLeft, 26, BlanketWidth, BlanketHeight), _lisa.At(0, 0), _speech.At(34, 34));
        _windowContainer.Object.AddChild(_window);
        Children = [_windowContainer, _energy, _money, _cash];
    }

    protected override TitleBoard Title => _window.Board;

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;

    public Task Setup()
    {
        Title.Localized(EnergyData.caption);
        _speech.Object.DestroyChildren();
        var words = Bubble.Speech(EnergyData.description.ToString(), 262, 29);
        (words.TailFrom, words.TailLength) = (new(.5f, 0), 34);
        _speech.Add(words.At(0, 0));
        SetupInternal();
        int count = Rows.Count();
        _rows.Columns = count <= MostInRow ? count : (count + 1) / 2;
        return _figures.Show(this, App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.lisa.full.guid), picture =>
        {
            _lisa.Object.DestroyChildren();
            _lisa.Add(new Figure(picture, 530).OnFoot(196, 770));
        });
    }

    /// <summary>Moves the money counters over those of the main screen, whose positions are known only after the layout.</summary>
    public void LateUpdate()
    {
        if (MainScreen.Instance is not { } main)
            return;
        LayOver(main.Part<MoneyCount>(), _money);
        LayOver(main.Part<CashCount>(), _cash);
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var energy = ItemStack.ExpeditionEnergy(Inventory.InstanceReadonly.expeditionEnergy);
        if (ExpeditionSystem.ActiveExpeditions.FirstOrDefault(journey => journey.Event != null)?.Event is { } running)
        {
            yield return new LifeAccumulationUIView.Data(this, running, energy);
            yield return new ItemAdvertisementUIView.Data(this, EnergyData)
            {
                RewardParams = new(new ExpeditionAdvertisementProgress.RewardData { expedition = running.ExpeditionData?.itemId ?? ItemId.None }),
            };
        }
        foreach (var offer in EnergyData.exchange.offers)
            yield return new ItemUIOfferState.Data(this, energy, offer, LocationType.Expedition);
        foreach (var pack in EnergyData.exchange.iapOffers)
            yield return new ItemUIIAPState.Data(this, energy, pack);
    }

    protected override void Arrange()
    {
        // Leaves room for the counters above the title.
        _windowContainer.Object.Scale = new(.94f * FitWidth(1760));
        _energy.Rect.Position = ExpeditionUIRoot.EnergyPosition;
    }

    void LayOver(UIComponent usual, UIComponent counter)
    {
        if (Rect.FromScreen(usual.Rect.ScreenAt(.5f, .5f), out var position))
            counter.Rect.Position = position;
    }

    protected override void OnDestroy() => _figures.Cancel();
}
