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
        Rect.Size = new(262, 80);
        Children = [View.In(Anchor.Fill), BuyButton.On(Anchor.Right, 40, 3)];
        BuyButton.Object.AddChild(_lifeNotifier);
    }

    public MinigameResourceCount View { get; }

    public RoundButton BuyButton { get; } = new(Tone.Leaf, "add", 25) { IgnoresDoubleClicks = true };

    public override void UpdateView()
    {
        _nextLife?.Stop();
        _lifeNotifier.Setup(Promo as IEventWithLifeShopBehaviour);
        Object.Active = Promo is IEventWithCostBehaviour;
        if (Promo is not IEventWithCostBehaviour { Life.eventCostItem: { } life, CanAddLife: var canAdd })
            return;
        View.SetResource(life);
        BuyButton.Object.Active = canAdd;
        var lives = Inventory.InstanceReadonly.eventCostItems[life]!;
        bool grows = canAdd && lives is { Accumulatable: true, IsFilled: false };
        _timer.Object.Active = grows;
        if (!grows)
            return;
        var next = lives.Updated + lives.GetAccumulationDuration();
        _timer.Localized(new LTimeLeft(next));
        _nextLife = Timer.SetTimeout(UpdateView, next);
    }

    protected override void OnDisable() => _nextLife?.Stop();

    async Task AddLives()
    {
        if (Promo is IEventWithCostBehaviour { CanAddLife: true } promo)
            await promo.ShowNeedLifeScreen();
    }
}
