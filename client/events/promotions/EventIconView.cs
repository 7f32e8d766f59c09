using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>The icon of an event on the main screen. Rewards that belong to the event fly to it.</summary>
public sealed class EventIconView : UIComponent, IDataView<IPromoIconMediator>, ICounter
{
    readonly Image _icon = Icons.Image("newsLine", 112);
    readonly TimeLabel _time = new("", Palette.Cocoa);
    readonly Label _progressText = Lettering.Plain("", 24);
    readonly Pill _pill;
    readonly NotifyMark _notify = new();
    readonly Bar _energyBar = new(Tone.Leaf, 22);
    readonly ProgressBar _energyProgress;
    Tween? _punch;

    /// <summary>Updates the mark when it may change next. Each update sets the timer again, but only while the icon is visible and has no mark.</summary>
    Timer? _newsTimer;

    /// <summary>Updates the energy when more is refilled. Each update sets the timer again, but only while the icon is visible and energy is missing.</summary>
    Timer? _energyTimer;

    /// <summary>The energy that the bar showed last. The bar moves from this value to the new one. It starts at 0, so the bar of a new icon fills up.</summary>
    int _lastEnergy;

    public EventIconView()
    {
        _pill = new(40, _time, _progressText);
        _energyProgress = new() { bar = _energyBar };
        Rect.Size = new(112);
        With = [new TouchArea()];
        Children =
        [
            _icon,
            _energyBar.Sized(104, 22).On(Anchor.Bottom, y: 24),
            _pill.On(Anchor.Bottom, y: -8),
            _notify.On(Anchor.TopRight, 6, 12)
        ];
    }

    /// <summary>The data of the icon, or null before <see cref="SetData"/>.</summary>
    public IPromoIconMediator? Mediator { get; private set; }

    /// <summary>Raised when the icons must be updated, because an announced event or a day of the town week has started, or an icon was added.</summary>
    public readonly record struct EventViewUpdate : EventManager.IEvent;

    public void SetData(IPromoIconMediator data)
    {
        Mediator = data;
        var state = data.GetState();
        _icon.Sprite = IconExtentions.GetIconSprite(state.Icon);
        _progressText.Localized(state.Progress);
        _progressText.Object.Active = state.Progress != null;
        _time.Object.Active = state is { Progress: null, Until: not null };
        _pill.Object.Active = state.Progress != null || state.Until != null;
        if (state.Until is { } end)
            _time.Localized(new LTimeLeft(end, isShort: true));
        ShowNews(state.HasNews);
        ShowEnergy();
    }

    /// <summary>Returns whether a reward flies to this icon. Lives for the event do, for example, because the main screen has no counter for them.</summary>
    public bool IsTarget(ItemStack stack)
    {
        if (stack.itemId == ItemId.None)
            return false;
        return Mediator?.TargetItemId == stack.itemId
            || Mediator?.Behaviour is IEventWithCostBehaviour promo && promo.EventWithCost.EventCurrencyCost.itemId == stack.itemId;
    }

    public void EndFly(ItemStack stack)
    {
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_icon.Object);
    }

    public Vector2 GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        // Follow also calls the methods at once. That starts the timers again, which are stopped while the icon is hidden.
        OwnWhileEnabled(Inventory.EventCostItemsObserver.Follow(UpdateNotify));
        OwnWhileEnabled(Inventory.ExpeditionEnergyObserver.Follow(ShowEnergy));
        OwnWhileEnabled(Inventory.ExpeditionEnergyObserver.Follow(UpdateNotify));
        OwnWhileEnabled(Promotions.Follow(UpdateNotify));
        OwnWhileEnabled(() => _newsTimer?.Stop());
        OwnWhileEnabled(() => _energyTimer?.Stop());
    }

    /// <summary>Updates the mark. An event is marked while the player can play it, which depends on lives or energy that refill over time.</summary>
    void UpdateNotify()
    {
        if (Mediator is { } mediator)
            ShowNews(mediator.GetState().HasNews);
    }

    /// <summary>Shows the energy of events that need some, such as expeditions, and updates the bar again when more is refilled.</summary>
    void ShowEnergy()
    {
        _energyTimer?.Stop();
        var energy = (Mediator?.Behaviour as IEventWithEnergyBehaviour)?.Energy;
        _energyBar.Object.Active = energy != null;
        if (energy == null)
            return;
        int limit = energy.GetLimit();
        _energyProgress.SetProgress(_lastEnergy, limit);
        _energyProgress.SetProgress(energy.Count, limit, useEasing: true);
        _lastEnergy = energy.Count;
        if (IsRunning && !energy.IsFilled)
            _energyTimer = Timer.SetTimeout(ShowEnergy, energy.Updated + energy.GetAccumulationDuration());
    }

    void ShowNews(bool hasNews)
    {
        _notify.SetActive(NotifyMark.Type.Exclamation, hasNews);
        _newsTimer?.Stop();
        if (hasNews || !IsRunning || Mediator?.Behaviour is not IEventPromoBehavior promo)
            return;
        var next = promo.UpdateIconTime;
        // The next change may already be due. Without the pause of a second, the icon would then be updated in each frame.
        if (next < Timestamp.Maximum)
            _newsTimer = Timer.SetTimeout(UpdateNotify, Timestamp.Max(next, Timestamp.Now + Duration.Seconds(1)));
    }
}
