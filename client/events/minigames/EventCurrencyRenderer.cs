using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Shows the player's lives for an event and the time until the next life is refilled. A button opens the shop for more lives.</summary>
public sealed class EventCurrencyRenderer : WalletBlockRenderer
{
    readonly TimeLabel _timer = new();
    readonly EventLifeAvailableNotifierView _lifeNotifier = new();
    Timer? _nextLife;

    public EventCurrencyRenderer()
    {
        View = new(_timer);
        BuyButton.Clicked = () => AddLives().Forget();
        BuyButton.Add(_lifeNotifier);
        Rect.Size = new(262, 80);
        Children = [View.In(Anchor.Fill), BuyButton.On(Anchor.Right, 40, 3)];
    }

    public MinigameResourceCount View { get; }

    public RoundButton BuyButton { get; } = new(Tone.Leaf, "add", 25) { IgnoresDoubleClicks = true };

    /// <summary>Shows the lives, or hides the block if the event has none.</summary>
    public override void UpdateView()
    {
        _nextLife?.Stop();
        _lifeNotifier.Setup(Promo as IEventWithLifeShopBehaviour);
        Object.Active = Promo is IEventWithCostBehaviour;
        if (Promo is IEventWithCostBehaviour promo)
            ShowLives(promo.Life.eventCostItem!, promo.CanAddLife);
    }

    protected override void OnDisable() => _nextLife?.Stop();

    void ShowLives(EventCostItem item, bool canAdd)
    {
        var next = EventCostItemAmount.GetRefillTime(item);
        bool isRefilling = canAdd && next < Timestamp.Maximum;
        View.SetResource(item);
        BuyButton.Object.Active = canAdd;
        _timer.Object.Active = isRefilling;
        if (!isRefilling)
            return;
        _timer.Localized(new LTimeLeft(next));
        _nextLife = Timer.SetTimeout(UpdateView, next);
    }

    async Task AddLives()
    {
        if (Promo is IEventWithCostBehaviour { CanAddLife: true } promo)
            await promo.ShowNeedLifeScreen();
    }
}
