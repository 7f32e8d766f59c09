using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>The shop for expedition energy, with more offers than the tooltip of the energy counter. Free offers come first.</summary>
public sealed class ExpeditionEnergyScreen : ItemShopScreen, IScreenSetup, ILateUpdate
{
    readonly StallWindow _window = new("", StallWindow.Shop) { Rect = { Position = new(0, -46) } };

    /// <summary>Contains the window, and is scaled instead of it, because the window's own scale is animated.</summary>
    readonly Panel _windowContainer;

    readonly Figure _lisa = new(App.Assets.Get<Sprite>("lisa"), 530);
    readonly Label _words = Lettering.Sentence("", 29).WrappedAt(262);

    // The main screen's own counters are darkened or hidden while this screen is open. These appear in exactly the same places.
    readonly ExpeditionEnergyCount _energy = new() { Rect = { Anchor = Anchor.TopLeft } };
    readonly MoneyCount _money = new();
    readonly CashCount _cash = new();

    public ExpeditionEnergyScreen()
    {
        _window.Closing = Close;
        _windowContainer = new() { Children = [_window] };
        Children = [_windowContainer, _energy, _money, _cash];
        // Lisa stands and speaks to the left of the offers, which lie on a blanket. Her picture has wide empty edges.
        var blanket = new Panel { With = [new BlanketShape(Tone.Berry.Face).Drawn()], Children = [CardContainer.In(Anchor.Fill)] };
        var speech = new Bubble(_words) { TailFrom = new(.5f, 0), TailLength = 34, Padding = new(28, 20) };
        _window.Content.Add(
            blanket.In(Anchor.Fill, new(372, 26, 34, 32)),
            _lisa.In(Anchor.BottomLeft, new(-69, 0, 0, 18)),
            speech.In(Anchor.TopLeft, new(34, 34, 0, 0)));
    }

    protected override Grid CardContainer { get; } =
        new() { CellSize = ItemUIView.Size, Gap = new(20, 10), Align = new(.5f), AlignsLastRow = true, Object = { Scale = new(.88f) } };

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;

    public async Task Setup()
    {
        _window.Board.Localized(EnergyData.caption);
        _words.Localized(EnergyData.description);
        SetupInternal();
        // Up to four cards fit beside each other. More are divided into two rows.
        int count = Cards.Count();
        CardContainer.Columns = count <= 4 ? count : (count + 1) / 2;
        _lisa.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.lisa.full.guid);
    }

    public override ItemPicture CreatePicture() => new FoodPicture();

    /// <summary>Keeps the counters for coins and diamonds exactly over those of the main screen.</summary>
    /// <remarks>Called in each frame, because the main screen gets its new layout only after <see cref="Arrange"/> when the window changes.</remarks>
    public void LateUpdate()
    {
        if (MainScreen.Instance is not { } main)
            return;
        _money.Rect.Position = main.Part<MoneyCount>().Rect.In(Rect).Center;
        _cash.Rect.Position = main.Part<CashCount>().Rect.In(Rect).Center;
    }

    protected override void Arrange()
    {
        // With its awning, the window needs 1760 units. It is scaled down a little more, which leaves room for the counters above its title.
        _windowContainer.Object.Scale = new(.94f * FitWidth(1760));
        _energy.Rect.Position = ExpeditionUIRoot.EnergyPosition;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        // The cards use only its kind, because each offer has an amount of its own.
        var energy = ItemStack.ExpeditionEnergy(1);
        // This shop offers free energy and the rewarded video only during an event.
        if (ExpeditionSystem.ActiveExpeditions.FirstOrDefault(expedition => expedition.Event != null)?.Event is { } promo)
        {
            yield return new LifeAccumulationUIView.Data(this, promo, energy);
            var reward = new ExpeditionAdvertisementProgress.RewardData { expedition = promo.ExpeditionData.itemId };
            yield return new ItemAdvertisementUIView.Data(this, EnergyData) { RewardParams = new(reward) };
        }
        foreach (var offer in EnergyData.exchange.offers)
            yield return new ItemUIOfferState.Data(this, energy, offer, LocationType.Expedition);
        foreach (var pack in EnergyData.exchange.iapOffers)
            yield return new ItemUIIAPState.Data(this, energy, pack);
    }
}
