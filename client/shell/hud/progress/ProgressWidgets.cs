namespace Corvane.Gui.Shell;

/// <summary>Bars and counters that appear briefly above all screens, usually for flying rewards. Goods fly here if the barn's own counter is hidden.</summary>
/// <remarks>All of them are in one place, so that none of them covers another.</remarks>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget
{
    readonly FreePlacement _placement = new();
    readonly BarnTarget _barn;

    /// <summary>The bars of goals. Further goals wait until the visible bars have disappeared.</summary>
    readonly ProgressWidgetQueue _goals;

    /// <summary>The barn's bar and those of goals.</summary>
    readonly ProgressWidgetView[] _bars;

    /// <summary>Use <see cref="Create"/> instead, because there must be only one instance.</summary>
    public ProgressWidgets()
    {
        _goals = new(_placement.Place);
        _barn = new(_placement, _goals);
        _bars = [_barn.Bar, .. _goals.progressWidgets];
        Rect.Anchor = Anchor.Top;
        Rect.Size = default;
        With = [new CanvasGroup { TakesPointers = false }, _placement];
        Children = [.. _bars];
        FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(Invalidate));
    }

    /// <summary>The only instance, or null while the game is loading.</summary>
    public static ProgressWidgets? Instance { get => field.Alive(); private set; }

    public IEnumerable<ProgressWidgetData> Shown => _goals.Shown;

    /// <summary>Creates the only instance. Does nothing if it already exists in this run of the game.</summary>
    public static void Create() => Instance = TooltipOverlayCanvas.Instance.GetPart<ProgressWidgets>();

    /// <summary>Finds or creates a counter for coins, diamonds or a rare item, while a large screen covers the usual one. Null for other rewards.</summary>
    public ICounter? PlaceCounter(ItemStack reward)
    {
        if (!TemporaryCount.IsRare(reward) && !reward.IsCurrency(CurrencyType.Money) && !reward.IsCurrency(CurrencyType.Cash))
            return null;
        // Counters hide themselves after a flight, but stay here to be used again.
        var existing = Children.Select(child => child.Get<TemporaryCount>()).FirstOrDefault(counter => counter?.IsTarget(reward) == true);
        var counter = existing ?? Object.AddChild(new TemporaryCount(reward.WithAmount(1), width: 190) { WaitsForFlight = true });
        _placement.Place(counter);
        return counter;
    }

    /// <summary>Shows the progress of a goal. If it is already visible, it stays visible for longer.</summary>
    /// <param name="tryShowWidgets">Whether to show it now if a bar is free. If false, it waits until another goal is shown or goods fly to the barn.</param>
    public void AddWidget<T>(T data, bool tryShowWidgets) where T : ProgressWidgetData => _goals.Add(data, tryShowWidgets);

    /// <summary>Removes all goals of this type that haven't appeared yet. Visible ones stay.</summary>
    public void ClearWidgetsOfType<T>() where T : ProgressWidgetData => _goals.RemoveWaiting(waiting => waiting is T);

    public void StartFly(ItemStack stack) => _barn.StartFly(stack);
    public Vector2 GetFlyDestination() => _barn.GetFlyDestination();
    public void EndFly(ItemStack stack) => _barn.EndFly(stack);

    /// <summary>Fades out all bars immediately, and removes the goals that haven't appeared yet.</summary>
    public void Hide()
    {
        _goals.RemoveWaiting(_ => true);
        foreach (var bar in _bars.Where(bar => bar.IsShown))
            bar.FadeOut(_ => _goals.OnFadeOutComplete(), delay: 0);
    }

    protected override void OnDisable() => _goals.StopHideTimer();

    protected override void UpdateData()
    {
        foreach (var bar in _bars)
            bar.UpdateProgress();
    }
}
