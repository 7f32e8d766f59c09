using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>The shop for expedition energy, with more offers than the tooltip of the energy counter. Free offers come first.</summary>
public sealed class ExpeditionEnergyScreen : ItemShopScreen, IScreenSetup, ILateUpdate
{
    readonly NewestLoad _lisaLoad = new();
    readonly StallWindow _window = new("", StallWindow.Shop) { Rect = { Position = new(0, -46) } };
    readonly Panel _lisa = new(), _speech = new(), _windowContainer = new();

    // These counters lie exactly over those of the main screen, which this screen darkens.
    readonly ExpeditionEnergyCount _energy = new() { Rect = { Anchor = Anchor.TopLeft } };
    readonly MoneyCount _money = new();
    readonly CashCount _cash = new();

    public ExpeditionEnergyScreen() : base(CreateGrid(), foodFor: "expeditionEnergy")
    {
        _window.Closing = Close;
        var blanket = new Panel { With = [new BlanketShape(Tone.Berry.Face).Drawn()], Children = [Cards.In(Anchor.Fill)] };
        // Lisa stands and speaks to the left of the offers.
        _window.Content.Add(
            blanket.In(Anchor.Fill, new(372, 26, 34, 32)),
            _lisa.In(Anchor.Fill),
            _speech.In(Anchor.TopLeft, new(34, 34, 0, 0)));
        _windowContainer.Add(_window);
        Children = [_windowContainer, _energy, _money, _cash];
    }

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;

    public Task Setup()
    {
        _window.Board.Localized(EnergyData.caption);
        var words = Bubble.Speech(EnergyData.description.ToString(), 262, 29);
        words.TailFrom = new(.5f, 0);
        words.TailLength = 34;
        _speech.Refill(words.In(Anchor.TopLeft));
        SetupInternal();
        // Now the cards exist. Up to four fit beside each other, and more are divided into two rows.
        int count = Rows.Count();
        ((Grid)Cards).Columns = count <= 4 ? count : (count + 1) / 2;
        return _lisaLoad.Show(this, App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.lisa.full.guid), picture =>
            _lisa.Refill(new Figure(picture, 530).OnFoot(196, 770)));
    }

    /// <summary>Moves the money counters over those of the main screen, whose positions are known only after the layout.</summary>
    public void LateUpdate()
    {
        if (MainScreen.Instance is not { } main)
            return;
        LayOver(main.Part<MoneyCount>(), _money);
        LayOver(main.Part<CashCount>(), _cash);

        void LayOver(UIComponent hidden, UIComponent counter)
        {
            if (Rect.FromScreen(hidden.Rect.ScreenAt(.5f, .5f), out var position))
                counter.Rect.Position = position;
        }
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var energy = ItemStack.ExpeditionEnergy(Inventory.InstanceReadonly.expeditionEnergy);
        // Free energy and rewarded videos belong to an event. Without one, energy is only for sale.
        if (ExpeditionSystem.ActiveExpeditions.Select(journey => journey.Event).FirstOrDefault(promo => promo != null) is { } running)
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

    static Grid CreateGrid() =>
        new() { CellSize = ItemUIView.Size, Gap = new(20, 10), Align = new(.5f), AlignsLastRow = true, Object = { Scale = new(.88f) } };
}
