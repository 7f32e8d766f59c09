using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>What comes over every screen while something flies to it: how full the barn is, what else its goods are good for, and how much there is of other things.</summary>
/// <remarks>There is room for a few goals beside the barn. Others wait until those have gone.</remarks>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget, IUpdate
{
    const int Slots = 2;

    /// <summary>Seconds from the last one's coming to the going of all.</summary>
    const int HideDelay = 1;

    static ProgressWidgets? s_instance;

    readonly ProgressWidgetView _storage = new();
    readonly List<ResourceCount> _counters = [];
    readonly ProgressWidgetView[] _progressWidgets = new ProgressWidgetView[Slots];
    readonly List<ProgressWidgetData> _widgetsToShow = [];
    int _lastShownWidgetIndex = -1;
    Timer? _hideWidgetsTimer;

    /// <summary>What they have taken their places over.</summary>
    UIScreen? _below;

    ProgressWidgets()
    {
        (Rect.Anchor, Rect.Size) = (Anchor.Top, default);
        // They go by themselves, and what lies below can be clicked meanwhile.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [_storage];
        for (int i = 0; i < Slots; i++)
            Object.AddChild(_progressWidgets[i] = new());
    }

    /// <summary>Null while the game loads.</summary>
    public static ProgressWidgets? Instance => s_instance.Alive();

    /// <summary>Once in each run of the game.</summary>
    public static void Create()
    {
        if (Instance != null)
            return;
        var widgets = s_instance = TooltipOverlayCanvas.Instance.Object.AddChild(new ProgressWidgets());
        GameRun.Current.Own(widgets.DestroyObject);
    }

    /// <summary>It tells how full the barn is while the player sees it. Then no bar is needed for that.</summary>
    static IGoodsCounter? Counter => MainScreen.Instance is { ShowsCounters: true } main ? main.Part<IGoodsCounter>() : null;

    /// <summary>Goals that are seen now, without the barn.</summary>
    public IEnumerable<ProgressWidgetData> Shown => _progressWidgets.Select(slot => slot.Data).OfType<ProgressWidgetData>();

    /// <summary>All that can come.</summary>
    IEnumerable<UIComponent> Parts => [_storage, .. _progressWidgets, .. _counters];

    /// <summary>Counts things for which there is no bar, such as coins, while a large screen lies over the game's own counters.</summary>
    /// <returns>Null for what only those count.</returns>
    public ICounter? GetCounter(ItemStack stack)
    {
        if (_counters.Find(counter => counter.IsTarget(stack)) is { } known)
        {
            Place(known);
            return known;
        }
        if (!ResourceCount.IsSeldomGot(stack) && !stack.IsCurrency(CurrencyType.Money) && !stack.IsCurrency(CurrencyType.Cash))
            return null;
        var added = Object.AddChild(new ResourceCount(stack.WithAmount(1), 190) { ShowOnlyOnDrop = true, ComesLate = true });
        _counters.Add(added);
        Place(added);
        return added;
    }

    /// <summary>A goal that is shown already stays for longer.</summary>
    /// <param name="data">The goal.</param>
    /// <param name="tryShowWidgets">At once, and not only with the next goods.</param>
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

    /// <summary>None of these goals comes any more. Those that are seen stay.</summary>
    public void ClearWidgetsOfType<T>() where T : ProgressWidgetData => _widgetsToShow.RemoveAll(waiting => waiting is T);

    public void StartFly(ItemStack stack)
    {
        if (Tales.InstanceReadonly.GetMinCostWithItem(stack.itemId) is { exists: true } wanted)
            AddWidget(new TaleProgressWidgetData(wanted) { ItemIcon = wanted.GetIconSprite() }, tryShowWidgets: true);
        if (Counter != null && _storage.Data == null)
        {
            OnFadeInComplete(_storage);
            return;
        }
        Place(_storage);
        if (_storage.Data == null)
            _storage.SetData(new StorageLimitWidgetData());
        _storage.FadeIn(OnFadeInComplete);
    }

    public void EndFly(ItemStack stack)
    {
        Invalidate();
        if (_storage.Data == null)
        {
            Counter?.EndFly(stack);
            return;
        }
        _storage.RestartPunchTween();
        _storage.FadeOut(OnFadeOutComplete);
    }

    public Vector2 GetFlyDestination() => _storage.Data == null && Counter is { } counter ? counter.GetFlyDestination() : _storage.GetFlyDestination();

    /// <summary>Nobody looks at the bars now: they go at once.</summary>
    public void Hide()
    {
        _widgetsToShow.Clear();
        foreach (var view in (ProgressWidgetView[])[_storage, .. _progressWidgets])
            if (view.Data != null)
                view.FadeOut(OnFadeOutComplete, delay: 0);
    }

    /// <summary>A screen opens or closes while they are still seen.</summary>
    public void Update()
    {
        if (ScreenController.Instance.Peek() is { active: true } screen && screen != _below)
            Arrange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(Invalidate));
        // They are arranged anew when all else has found its place.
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

    /// <summary>Those that are seen take their places anew.</summary>
    void Arrange()
    {
        _below = ScreenController.Instance.Peek();
        UIComponent[] seen = [.. Parts.Where(part => part.Object.Active)];
        for (int i = 0; i < seen.Length; i++)
            seen[i].Rect.Position = FreePlace.Find(seen[i].Rect, _below, seen[..i]);
    }

    /// <summary>What comes finds a place beside the others. What is seen already stays where it is.</summary>
    void Place(UIComponent part)
    {
        if (!part.Object.Active)
            part.Rect.Position = FreePlace.Find(part.Rect, ScreenController.Instance.Peek(), Parts.Where(other => other.Object.Active));
    }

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

    /// <summary>One after the other; when no more come, their time begins to run. The barn's goes with the last goods.</summary>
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

    /// <summary>Those that found no room come when all others have gone.</summary>
    void OnFadeOutComplete(ProgressWidgetView view)
    {
        if (Shown.Any())
            return;
        _lastShownWidgetIndex = -1;
        TryShowQueuedWidgets();
    }
}
