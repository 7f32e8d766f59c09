using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>Shows the player's lives for an event and the time until the next life is refilled. A button opens the shop for more lives.</summary>
public sealed class EventCurrencyRenderer : WalletBlockRenderer
{
    readonly TimeLabel _timer = new();
    readonly EventLifeAvailableNotifierView _lifeNotifier = new();
    IEventWithCostBehaviour? _eventBehavior;
    Timer? _nextLife;

    public EventCurrencyRenderer()
    {
        View = new(_timer) { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        BuyButton.Clicked = () => AddLives().Forget();
        Rect.Size = new(262, 80);
        Children = [View, BuyButton];
        BuyButton.Object.AddChild(_lifeNotifier);
    }

    public MinigameResourceCount View { get; }

    public RoundButton BuyButton { get; } = new(Tone.Leaf, "add", 25)
    {
        IgnoresDoubleClicks = true,
        Rect = { Anchor = Anchor.Right with { Pivot = new(.5f) }, Position = new(-40, 3) }
    };

    public override Task Setup(PromoView.Data data)
    {
        _eventBehavior = data.promo as IEventWithCostBehaviour;
        _lifeNotifier.Setup(data.promo as IEventWithLifeShopBehaviour);
        UpdateView();
        return base.Setup(data);
    }

    public override void UpdateView()
    {
        _nextLife?.Stop();
        _lifeNotifier.UpdateView();
        Object.Active = _eventBehavior != null;
        if (_eventBehavior is not { Life.eventCostItem: { } life, CanAddLife: var canAdd })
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

    protected override void OnDisable()
    {
        _nextLife?.Stop();
        base.OnDisable();
    }

    async Task AddLives()
    {
        if (_eventBehavior is { CanAddLife: true } promo)
            await promo.ShowNeedLifeScreen();
    }
}
