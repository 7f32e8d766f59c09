namespace Corvane.Gui.Shell;

/// <summary>Counters that appear above all screens while rewards fly to them: the barn's fill level, goals that need the rewards, and currencies.</summary>
/// <remarks>Goods fly to this object. It passes them on to the barn's counter on the main screen or, while that is hidden, shows a bar for them.</remarks>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget
{
    /// <summary>The bar with the barn's fill level. Its data is null while it is hidden.</summary>
    readonly ProgressWidgetView _storage = new();

    /// <summary>The bars of the goals that need the flying rewards. Further goals wait until the visible bars have disappeared.</summary>
    readonly ProgressWidgetQueue _goals;

    readonly FreePlacement _placement = new();

    /// <summary>Use <see cref="Create"/> instead, because there must be only one instance.</summary>
    public ProgressWidgets()
    {
        _goals = new(_placement.Place);
        // The positions of the widgets are relative to the middle of the screen's upper edge.
        Rect.Anchor = Anchor.Top;
        Rect.Size = default;
        // Clicks go through the widgets to the screen behind them, because the widgets only appear for a moment.
        With = [new CanvasGroup { TakesPointers = false }, _placement];
        Children = [.. Bars];
        FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(Invalidate));
    }

    /// <summary>The only instance, or null while the game is loading.</summary>
    public static ProgressWidgets? Instance { get => field.Alive(); private set; }

    /// <summary>The goals that are currently visible, without the fill level of the barn.</summary>
    public IEnumerable<ProgressWidgetData> Shown => _goals.Shown;

    /// <summary>The barn's counter on the main screen, or null if goods don't fly there.</summary>
    /// <remarks>If this counter reappears while <see cref="_storage"/> is visible, goods still fly to that bar until it has disappeared.</remarks>
    IGoodsCounter? MainCounter => _storage.Data == null && MainScreen.Instance is { ShowsCounters: true } main ? main.Part<IGoodsCounter>() : null;

    IEnumerable<ProgressWidgetView> Bars => [_storage, .. _goals.progressWidgets];

    /// <summary>Creates the only instance. Does nothing if it already exists in this run of the game.</summary>
    public static void Create() => Instance = TooltipOverlayCanvas.Instance.GetPart<ProgressWidgets>();

    /// <summary>Returns a counter for coins, diamonds or rare items, otherwise null. Used while a large screen covers the main screen's counters.</summary>
    public ICounter? GetCounter(ItemStack stack)
    {
        if (!TemporaryCount.IsRare(stack) && !stack.IsCurrency(CurrencyType.Money) && !stack.IsCurrency(CurrencyType.Cash))
            return null;
        var existing = Object.AllBelow<TemporaryCount>(inactive: true).ToArray();
        var counter = Array.Find(existing, other => other.IsTarget(stack))
            ?? Object.AddChild(new TemporaryCount(stack.WithAmount(1), width: 190) { WaitsForFlight = true });
        _placement.Place(counter);
        return counter;
    }

    /// <summary>Shows the progress of a goal. If it is already visible, it stays visible for longer.</summary>
    /// <param name="tryShowWidgets">Whether to show the goal at once if there is space. Otherwise it appears when the next reward flies to the barn.</param>
    public void AddWidget<T>(T data, bool tryShowWidgets) where T : ProgressWidgetData => _goals.Add(data, tryShowWidgets);

    /// <summary>Removes all goals of this type that haven't appeared yet. Visible ones stay.</summary>
    public void ClearWidgetsOfType<T>() where T : ProgressWidgetData => _goals.RemoveWaiting(waiting => waiting is T);

    /// <summary>Called when goods leave for the barn. Shows its fill level, unless the main screen does, and the goals that need the goods.</summary>
    public void StartFly(ItemStack stack)
    {
        if (TaleProgressWidgetData.Find(stack.itemId) is { } goal)
            AddWidget(goal, tryShowWidgets: true);
        if (MainCounter != null)
        {
            _goals.TryShowQueuedWidgets();
            return;
        }
        _placement.Place(_storage);
        if (_storage.Data == null)
            _storage.SetData(new StorageLimitWidgetData());
        // The goals follow when the bar has appeared.
        _storage.FadeIn(_ => _goals.TryShowQueuedWidgets());
    }

    public Vector2 GetFlyDestination() => MainCounter?.GetFlyDestination() ?? _storage.GetFlyDestination();

    public void EndFly(ItemStack stack)
    {
        Invalidate();
        if (_storage.Data == null)
        {
            MainCounter?.EndFly(stack);
            return;
        }
        _storage.RestartPunchTween();
        _storage.FadeOut(_ => _goals.OnFadeOutComplete());
    }

    /// <summary>Fades out all bars immediately, and removes the goals that haven't appeared yet.</summary>
    public void Hide()
    {
        _goals.RemoveWaiting(_ => true);
        foreach (var bar in Bars.Where(bar => bar.Data != null))
            bar.FadeOut(_ => _goals.OnFadeOutComplete(), delay: 0);
    }

    protected override void OnDisable() => _goals.StopHideTimer();

    protected override void UpdateData()
    {
        foreach (var bar in Bars)
            bar.UpdateProgress();
    }
}
