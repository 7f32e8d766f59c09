namespace Corvane.Gui.Shell;

/// <summary>Counters that appear above all screens while rewards fly to them: the barn's fill level, goals that need the rewards, and currencies.</summary>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget, IUpdate
{
    static ProgressWidgets? s_instance;

    /// <summary>The bar with the barn's fill level. Goods fly to it while the main screen's counter is hidden.</summary>
    readonly ProgressWidgetView _storage = new();

    /// <summary>The counters of currencies and rare items. Each is created when the first such reward flies.</summary>
    readonly List<ResourceCount> _counters = [];

    /// <summary>The bars of the goals that need the flying rewards. Further goals wait until the visible bars have disappeared.</summary>
    readonly ProgressWidgetQueue _goals;

    /// <summary>The screen in front of which the widgets were arranged. Null if they must be arranged again.</summary>
    UIScreen? _arrangedFor;

    ProgressWidgets()
    {
        _goals = new(Place);
        Rect.Anchor = Anchor.Top;
        Rect.Size = default;
        // Clicks go through the widgets to the screen behind them, because the widgets only appear for a moment.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [.. Bars];
    }

    /// <summary>The only instance, or null while the game is loading.</summary>
    public static ProgressWidgets? Instance => s_instance.Alive();

    /// <summary>Creates the only instance. Does nothing if it already exists in this run of the game.</summary>
    public static void Create()
    {
        if (Instance != null)
            return;
        var widgets = s_instance = TooltipOverlayCanvas.Instance.Object.AddChild(new ProgressWidgets());
        GameRun.Current.Own(widgets.DestroyObject);
    }

    /// <summary>The goals that are currently visible, without the fill level of the barn.</summary>
    public IEnumerable<ProgressWidgetData> Shown => _goals.Shown;

    /// <summary>The barn's counter on the main screen, or null if goods fly to <see cref="_storage"/> instead.</summary>
    /// <remarks>If the main screen's counter reappears, the bar still receives all goods until it has disappeared.</remarks>
    IGoodsCounter? MainCounter => _storage.Data == null && MainScreen.Instance is { ShowsCounters: true } main ? main.Part<IGoodsCounter>() : null;

    IEnumerable<ProgressWidgetView> Bars => [_storage, .. _goals.progressWidgets];

    IEnumerable<UIComponent> Parts => [.. Bars, .. _counters];

    /// <summary>Returns a counter for coins, diamonds or rare items, otherwise null. Used while a large screen covers the main screen's counters.</summary>
    public ICounter? GetCounter(ItemStack stack)
    {
        var counter = _counters.Find(known => known.IsTarget(stack));
        if (counter == null)
        {
            if (!ResourceCount.IsRare(stack) && !stack.IsCurrency(CurrencyType.Money) && !stack.IsCurrency(CurrencyType.Cash))
                return null;
            counter = Object.AddChild(new ResourceCount(stack.WithAmount(1), 190) { Appears = ResourceCount.Appearance.WithFlight });
            _counters.Add(counter);
        }
        Place(counter);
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
        // The goal is an action of the current tale that costs these goods.
        if (Tales.InstanceReadonly.GetMinCostWithItem(stack.itemId) is { exists: true } wanted)
            AddWidget(new TaleProgressWidgetData(wanted) { ItemIcon = wanted.GetIconSprite() }, tryShowWidgets: true);
        if (MainCounter != null)
        {
            _goals.TryShowQueuedWidgets();
            return;
        }
        Place(_storage);
        if (_storage.Data == null)
            _storage.SetData(new StorageLimitWidgetData());
        _storage.FadeIn(_ => _goals.TryShowQueuedWidgets());
    }

    public void EndFly(ItemStack stack)
    {
        Invalidate();
        if (_storage.Data == null)
        {
            MainCounter?.EndFly(stack);
            return;
        }
        _storage.RestartPunchTween();
        _storage.FadeOut(_goals.OnFadeOutComplete);
    }

    public Vector2 GetFlyDestination() => MainCounter?.GetFlyDestination() ?? _storage.GetFlyDestination();

    /// <summary>Fades out all bars immediately, and removes the goals that haven't appeared yet.</summary>
    public void Hide()
    {
        _goals.RemoveWaiting(_ => true);
        foreach (var bar in Bars.Where(bar => bar.Data != null))
            bar.FadeOut(_goals.OnFadeOutComplete, delay: 0);
    }

    public void Update()
    {
        if (ScreenController.Instance.Peek() is { active: true } screen && screen != _arrangedFor)
            Arrange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(Invalidate));
        // The next Update arranges the widgets again, after everything else has adapted to the new size.
        OwnWhileEnabled(App.Window.Resized.Follow(() => _arrangedFor = null));
        OwnWhileEnabled(_goals.StopHiding);
        Arrange();
    }

    protected override void UpdateData()
    {
        foreach (var bar in Bars)
            bar.UpdateProgress();
    }

    void Arrange()
    {
        _arrangedFor = ScreenController.Instance.Peek();
        UIComponent[] seen = [.. Parts.Where(part => part.Object.Active)];
        for (int i = 0; i < seen.Length; i++)
            seen[i].Rect.Position = FreePosition.Find(seen[i].Rect, _arrangedFor, seen[..i]);
    }

    /// <summary>Finds a position for a widget that is about to appear. A visible widget keeps its position.</summary>
    void Place(UIComponent part)
    {
        if (!part.Object.Active)
            part.Rect.Position = FreePosition.Find(part.Rect, ScreenController.Instance.Peek(), Parts.Where(other => other.Object.Active));
    }
}
