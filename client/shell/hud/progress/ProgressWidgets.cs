using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>Bars that come while goods fly to the barn: how full it is, and what else the goods are good for. They lie over every screen.</summary>
/// <remarks>There is room for a few goals beside the barn. Others wait until those have gone.</remarks>
public sealed class ProgressWidgets : ProfileWidget<Inventory>, IDropTarget, IUpdate
{
    const int Slots = 2;

    /// <summary>From one bar to the next.</summary>
    const float Step = 322;

    /// <summary>Seconds from the last one's coming to the going of all.</summary>
    const int HideDelay = 1;

    static ProgressWidgets? s_instance;

    readonly ProgressWidgetView _storage = new();
    readonly List<ResourceCount> _counters = [];
    readonly ProgressWidgetView[] _progressWidgets = new ProgressWidgetView[Slots];
    readonly List<ProgressWidgetData> _widgetsToShow = [];
    int _lastShownWidgetIndex = -1;
    Timer? _hideWidgetsTimer;

    /// <summary>Whose title they keep free.</summary>
    UIScreen? _neighbour;

    ProgressWidgets()
    {
        Rect.Anchor = Anchor.Top;
        // They go by themselves, and what lies below can be clicked meanwhile.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [_storage];
        _storage.Rect.Position = new(-Step, 0);
        for (int i = 0; i < Slots; i++)
        {
            Object.AddChild(_progressWidgets[i] = new());
            _progressWidgets[i].Rect.Position = new(i * Step, 0);
        }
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

    /// <summary>Counts things for which there is no bar, such as coins, while a large screen lies over the game's own counters.</summary>
    /// <returns>Null for what only those count.</returns>
    public ICounter? GetCounter(ItemStack stack)
    {
        if (_counters.Find(counter => counter.IsTarget(stack)) is { } known)
            return known;
        if (stack.stackType is not (StackType.SpecialItem or StackType.Ticket) && !stack.IsCurrency(CurrencyType.Money) && !stack.IsCurrency(CurrencyType.Cash))
            return null;
        // They lie below the barn's bar.
        var added = new ResourceCount(stack.WithAmount(1), 190) { ShowOnlyOnDrop = true, ComesLate = true };
        added.Rect.Position = new(-1.23f * Step + _counters.Count * 230, -88);
        _counters.Add(added);
        return Object.AddChild(added);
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
        ArrangeFirst();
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
        if ((_storage.Data != null || _lastShownWidgetIndex >= 0) && ScreenController.Instance.Peek() is { active: true } screen && screen != _neighbour)
            Arrange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(Invalidate));
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        OwnWhileEnabled(() => _hideWidgetsTimer?.Stop());
        Arrange();
    }

    protected override void UpdateData()
    {
        _storage.UpdateProgress();
        foreach (var slot in _progressWidgets)
            slot.UpdateProgress();
    }

    /// <summary>Below the counters, which take two rows in narrow windows. On other screens a title may hang there: then over it, or below it where there is no room.</summary>
    void Arrange()
    {
        const float Reach = 1.5f * Step, HalfHeight = 48;
        float middle = MainScreen.IsNarrow ? 239 : 157;
        Rect.Position = new(0, -middle);
        _neighbour = ScreenController.Instance.Peek();
        if (_neighbour is null or MainScreen)
            return;
        var canvas = Object.Parent!.Rect;
        var titles = new List<RectF>();
        // The screen may be on its way.
        foreach (var part in _neighbour.Object.AllBelow<UIComponent>())
            if (part is ITitle)
                titles.Add(part.Object.GetAbove<WindowMotion>()?.GetPlaceAtRest(part.Rect, canvas) ?? part.Rect.In(canvas));
        int first = titles.FindIndex(title => title.Overlaps(PlaceAt(Rect.Position)));
        if (first < 0)
            return;
        float room = canvas.Local.Top - titles[first].Top, above = -MathF.Max(HalfHeight, room - HalfHeight);
        // The counters of the screen lie to the right.
        foreach (float x in room >= 1.7f * HalfHeight ? [-Step / 2, 0] : (ReadOnlySpan<float>)[])
        {
            Rect.Position = new(x, above);
            if (!titles.Exists(title => title.Overlaps(PlaceAt(Rect.Position))))
                return;
        }
        Rect.Position = new(0, titles[first].Y - canvas.Local.Top - HalfHeight);

        RectF PlaceAt(Vector2 position) => new(position.X - Reach, canvas.Local.Top + position.Y - HalfHeight, 2 * Reach, 2 * HalfHeight);
    }

    /// <summary>The screen may be another one than last time. What is seen already stays where it is.</summary>
    void ArrangeFirst()
    {
        if (_storage.Data == null && !Shown.Any())
            Arrange();
    }

    bool TryShowQueuedWidgets()
    {
        if (_widgetsToShow.Count == 0 || _lastShownWidgetIndex == Slots - 1)
            return false;
        _hideWidgetsTimer?.Stop();
        ArrangeFirst();
        var slot = _progressWidgets[++_lastShownWidgetIndex];
        slot.SetData(_widgetsToShow[0]);
        _widgetsToShow.RemoveAt(0);
        slot.FadeIn(OnFadeInComplete);
        return true;
    }

    /// <summary>One after the other; when no more come, their time begins to run. The barn's goes with the last goods.</summary>
    void OnFadeInComplete(ProgressWidgetView view)
    {
        if (TryShowQueuedWidgets() || view == _storage)
            return;
        _hideWidgetsTimer?.Stop();
        _hideWidgetsTimer = Timer.SetTimeout(HideProgressWidgets, Duration.Seconds(HideDelay));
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
