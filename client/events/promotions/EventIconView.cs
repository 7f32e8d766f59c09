using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>The icon of an event on the main screen. The list of icons handles clicks. Rewards that belong to the event fly to the icon.</summary>
public sealed class EventIconView : UIComponent, IDataView<IPromoIconMediator>, ICounter
{
    readonly Image _icon = Icons.Image("newsLine", 112);

    /// <summary>The plate below the icon. It contains either the player's progress or, for events without one, the remaining time.</summary>
    readonly Pill _pill;
    readonly Label _progressText = Lettering.Plain("", 24);
    readonly TimeLabel _time = new("", Palette.Cocoa);

    readonly NotifyMark _notify = new();
    readonly Bar _energyBar = new(Tone.Leaf, 22);
    readonly ProgressBar _energyProgress;

    /// <summary>The timers that update the mark and the energy bar when these can change next. They run only while the icon is visible.</summary>
    Timer? _notifyTimer, _energyTimer;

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

    /// <summary>Makes the main screen update its list of icons. Dispatched when an event or a day of the town week starts, or an icon is added.</summary>
    public readonly record struct EventViewUpdate : EventManager.IEvent;

    public void SetData(IPromoIconMediator data)
    {
        Mediator = data;
        var state = data.GetState();
        _icon.Sprite = IconExtentions.GetIconSprite(state.Icon);
        bool hasProgress = state.Progress != null, hasTime = state.Until != null;
        _pill.Object.Active = hasProgress || hasTime;
        _progressText.Object.Active = hasProgress;
        _progressText.Localized(state.Progress);
        _time.Object.Active = !hasProgress && hasTime;
        if (state.Until is { } end)
            _time.Localized(new LTimeLeft(end, isShort: true));
        UpdateNotify();
        ShowEnergy();
    }

    /// <summary>Returns whether a reward flies to this icon. Lives for the event do, for example, because the main screen has no counter for them.</summary>
    public bool IsTarget(ItemStack stack)
    {
        var life = (Mediator?.Behaviour as IEventWithCostBehaviour)?.EventWithCost.EventCurrencyCost;
        return stack.itemId != ItemId.None && (stack.itemId == Mediator?.TargetItemId || stack.itemId == life?.itemId);
    }

    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(_icon.Object);

    public Vector2 GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        // Follow also calls the methods at once, which starts the timers again.
        OwnWhileEnabled(Inventory.EventCostItemsObserver.Follow(UpdateNotify));
        OwnWhileEnabled(Inventory.ExpeditionEnergyObserver.Follow(ShowEnergy));
        OwnWhileEnabled(Inventory.ExpeditionEnergyObserver.Follow(UpdateNotify));
        OwnWhileEnabled(Promotions.Follow(UpdateNotify));
        OwnWhileEnabled(() => _notifyTimer?.Stop());
        OwnWhileEnabled(() => _energyTimer?.Stop());
    }

    /// <summary>Shows a mark if there is something for the player to do. That can depend on lives or energy, which refill over time.</summary>
    void UpdateNotify()
    {
        _notifyTimer?.Stop();
        bool hasNews = Mediator?.GetState().HasNews == true;
        _notify.SetActive(NotifyMark.Type.Exclamation, hasNews);
        if (hasNews || !IsRunning)
            return;
        var next = (Mediator?.Behaviour as IEventPromoBehavior)?.UpdateIconTime ?? Timestamp.Maximum;
        // The next change may already be due. Without the pause of a second, the icon would then be updated in each frame.
        if (next < Timestamp.Maximum)
            _notifyTimer = Timer.SetTimeout(UpdateNotify, Timestamp.Max(next, Timestamp.Now + Duration.Seconds(1)));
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
}
