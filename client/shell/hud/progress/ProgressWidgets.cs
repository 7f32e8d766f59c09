using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>Counters that appear above all screens while rewards fly to them: the barn's fill level, goals that need the rewards, and currencies.</summary>
/// <remarks>Only a few goals are visible at the same time. Further goals wait until these have disappeared.</remarks>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget, IUpdate
{
    const int Slots = 2;

    /// <summary>The time between the appearance of the last goal and the call of <see cref="HideProgressWidgets"/>, in seconds.</summary>
    const int HideDelay = 1;

    static ProgressWidgets? s_instance;

    /// <summary>The bar with the barn's fill level. Only used while the main screen's counter is hidden.</summary>
    readonly ProgressWidgetView _storage = new();

    /// <summary>The counters of currencies and rare items. Each is created when the first such reward flies.</summary>
    readonly List<ResourceCount> _counters = [];

    /// <summary>The bars of the goals. They are filled from the first to the last, and only used again when all of them have disappeared.</summary>
    readonly ProgressWidgetView[] _progressWidgets = new ProgressWidgetView[Slots];

    readonly List<ProgressWidgetData> _widgetsToShow = [];

    int _lastShownWidgetIndex = -1;

    /// <summary>Hides the goals. Starts again whenever another one appears.</summary>
    Timer? _hideWidgetsTimer;

    /// <summary>The screen for which the widgets were last arranged. Null arranges them again.</summary>
    UIScreen? _below;

    ProgressWidgets()
    {
        (Rect.Anchor, Rect.Size) = (Anchor.Top, default);
        // Clicks go through the widgets to the screen behind them, because the widgets only appear for a moment.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [_storage];
        for (int i = 0; i < Slots; i++)
            Object.AddChild(_progressWidgets[i] = new());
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

    /// <summary>The barn's counter on the main screen, or null while it is hidden. These widgets then show the fill level of the barn themselves.</summary>
    static IGoodsCounter? Counter => MainScreen.Instance is { ShowsCounters: true } main ? main.Part<IGoodsCounter>() : null;

    /// <summary>The goals that are currently visible, without the fill level of the barn.</summary>
    public IEnumerable<ProgressWidgetData> Shown => _progressWidgets.Select(slot => slot.Data).OfType<ProgressWidgetData>();

    bool IsStorageShown => _storage.Data != null;

    IEnumerable<UIComponent> Parts => [_storage, .. _progressWidgets, .. _counters];

    /// <summary>Returns a counter for coins, diamonds or rare items. It is needed while a large screen covers the counters of the main screen.</summary>
    public ICounter? GetCounter(ItemStack stack)
    {
        if (_counters.Find(counter => counter.IsTarget(stack)) is { } known)
        {
            Place(known);
            return known;
        }
        if (!ResourceCount.IsRare(stack) && !stack.IsCurrency(CurrencyType.Money) && !stack.IsCurrency(CurrencyType.Cash))
            return null;
        var added = Object.AddChild(new ResourceCount(stack.WithAmount(1), 190) { Appears = ResourceCount.Appearance.WithFlight });
        _counters.Add(added);
        Place(added);
        return added;
    }

    /// <summary>Shows the progress of a goal. If it is already visible, it stays visible for longer.</summary>
    /// <param name="tryShowWidgets">Whether to show the goal at once if there is space. Otherwise it appears when the next reward flies to the barn.</param>
    public void AddWidget<T>(T data, bool tryShowWidgets) where T : ProgressWidgetData
    {
        if (Array.Find(_progressWidgets, slot => slot.Data?.Equals(data) == true) is { } shown)
        {
            _hideWidgetsTimer?.Stop();
            shown.FadeIn(OnFadeInComplete);
            return;
        }
        if (!_widgetsToShow.Exists(waiting => waiting.Equals(data)))
            _widgetsToShow.Add(data);
        if (tryShowWidgets)
            TryShowQueuedWidgets();
    }

    /// <summary>Removes all goals of this type that haven't appeared yet. Visible ones stay.</summary>
    public void ClearWidgetsOfType<T>() where T : ProgressWidgetData => _widgetsToShow.RemoveAll(waiting => waiting is T);

    public void StartFly(ItemStack stack)
    {
        if (Tales.InstanceReadonly.GetMinCostWithItem(stack.itemId) is { exists: true } wanted)
            AddWidget(new TaleProgressWidgetData(wanted) { ItemIcon = wanted.GetIconSprite() }, tryShowWidgets: true);
        if (Counter != null && !IsStorageShown)
        {
            // The reward flies to the main screen's counter, but waiting goals can appear.
            TryShowQueuedWidgets();
            return;
        }
        Place(_storage);
        if (!IsStorageShown)
            _storage.SetData(new StorageLimitWidgetData());
        _storage.FadeIn(OnFadeInComplete);
    }

    public void EndFly(ItemStack stack)
    {
        Invalidate();
        if (!IsStorageShown)
        {
            Counter?.EndFly(stack);
            return;
        }
        _storage.RestartPunchTween();
        _storage.FadeOut(OnFadeOutComplete);
    }

    public Vector2 GetFlyDestination() => !IsStorageShown && Counter is { } counter ? counter.GetFlyDestination() : _storage.GetFlyDestination();

    /// <summary>Fades out all bars immediately, and removes the goals that haven't appeared yet.</summary>
    public void Hide()
    {
        _widgetsToShow.Clear();
        foreach (var view in (ProgressWidgetView[])[_storage, .. _progressWidgets])
            if (view.Data != null)
                view.FadeOut(OnFadeOutComplete, delay: 0);
    }

    public void Update()
    {
        if (ScreenController.Instance.Peek() is { active: true } screen && screen != _below)
            Arrange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(Invalidate));
        // The next Update arranges the widgets again, after everything else has adapted to the new size.
        OwnWhileEnabled(App.Window.Resized.Follow(() => _below = null));
        OwnWhileEnabled(() => _hideWidgetsTimer?.Stop());
        Arrange();
    }

    protected override void UpdateData()
    {
        _storage.UpdateProgress();
        foreach (var slot in _progressWidgets)
            slot.UpdateProgress();
    }

    void Arrange()
    {
        _below = ScreenController.Instance.Peek();
        UIComponent[] seen = [.. Parts.Where(part => part.Object.Active)];
        for (int i = 0; i < seen.Length; i++)
            seen[i].Rect.Position = FreePosition.Find(seen[i].Rect, _below, seen[..i]);
    }

    /// <summary>Finds a position for a widget that is about to appear. A visible widget keeps its position.</summary>
    void Place(UIComponent part)
    {
        if (!part.Object.Active)
            part.Rect.Position = FreePosition.Find(part.Rect, ScreenController.Instance.Peek(), Parts.Where(other => other.Object.Active));
    }

    /// <summary>Shows the next goal in the queue.</summary>
    bool TryShowQueuedWidgets()
    {
        if (_widgetsToShow.Count == 0 || _lastShownWidgetIndex == Slots - 1)
            return false;
        _hideWidgetsTimer?.Stop();
        var slot = _progressWidgets[++_lastShownWidgetIndex];
        Place(slot);
        slot.SetData(_widgetsToShow[0]);
        _widgetsToShow.RemoveAt(0);
        slot.FadeIn(OnFadeInComplete);
        return true;
    }

    /// <summary>Shows the next widget in the queue. If there is none, or no free slot, starts the timer that hides the visible ones.</summary>
    /// <param name="view">The widget that has appeared. The fill level of the barn doesn't start the timer.</param>
    void OnFadeInComplete(ProgressWidgetView view)
    {
        if (!TryShowQueuedWidgets() && view != _storage)
            Timer.SetTimeout(ref _hideWidgetsTimer, HideProgressWidgets, Timestamp.Now + Duration.Seconds(HideDelay));
    }

    void HideProgressWidgets()
    {
        for (int i = 0; i <= _lastShownWidgetIndex; i++)
            _progressWidgets[i].FadeOut(OnFadeOutComplete);
    }

    /// <summary>Shows the next widget in the queue, once all visible ones have disappeared.</summary>
    void OnFadeOutComplete(ProgressWidgetView view)
    {
        if (Shown.Any())
            return;
        _lastShownWidgetIndex = -1;
        TryShowQueuedWidgets();
    }
}
