namespace Corvane.Gui.Shell;

/// <summary>The widgets that show the progress of goals, and a queue of goals for which no widget is free.</summary>
/// <remarks>The widgets appear one after another, but disappear together. Only when all have disappeared do they show the next goals.</remarks>
/// <param name="place">Finds a position for a widget that is about to appear.</param>
sealed class ProgressWidgetQueue(Action<UIComponent> place)
{
    /// <summary>The time between the appearance of the last widget and the call of <see cref="HideProgressWidgets"/>, in seconds.</summary>
    const int HideDelay = 1;

    /// <summary>The goals in the queue, the oldest first.</summary>
    readonly List<ProgressWidgetData> _widgetsToShow = [];

    /// <summary>The index of the last widget in use, or -1 if all are free.</summary>
    int _lastShownWidgetIndex = -1;

    Timer? _hideWidgetsTimer;

    public ProgressWidgetView[] progressWidgets { get; } = [new(), new()];

    public IEnumerable<ProgressWidgetData> Shown => progressWidgets.Select(widget => widget.Data).OfType<ProgressWidgetData>();

    /// <summary>Adds a goal to the queue. If it is already visible, it stays visible for longer instead.</summary>
    /// <param name="tryShowWidgets">Whether to show the next goal of the queue at once if a widget is free.</param>
    public void Add(ProgressWidgetData data, bool tryShowWidgets)
    {
        var visible = Array.Find(progressWidgets, widget => widget.Data?.Equals(data) == true);
        if (visible != null)
        {
            // If the widgets are already fading out, only this one returns.
            StopHideTimer();
            visible.FadeIn(_ => OnFadeInComplete());
            return;
        }
        if (!_widgetsToShow.Exists(waiting => waiting.Equals(data)))
            _widgetsToShow.Add(data);
        if (tryShowWidgets)
            TryShowQueuedWidgets();
    }

    /// <summary>Removes goals from the queue. Visible ones stay.</summary>
    public void RemoveWaiting(Predicate<ProgressWidgetData> match) => _widgetsToShow.RemoveAll(match);

    /// <summary>Shows the next goal of the queue. The others follow when it has appeared. Returns false if the queue is empty or no widget is free.</summary>
    public bool TryShowQueuedWidgets()
    {
        bool isFull = _lastShownWidgetIndex == progressWidgets.Length - 1;
        if (isFull || _widgetsToShow.Count == 0)
            return false;
        StopHideTimer();
        _lastShownWidgetIndex++;
        var widget = progressWidgets[_lastShownWidgetIndex];
        place(widget);
        widget.SetData(_widgetsToShow[0]);
        _widgetsToShow.RemoveAt(0);
        widget.FadeIn(_ => OnFadeInComplete());
        return true;
    }

    /// <summary>Shows the next goals if none is visible any more. Called when any widget has disappeared, also that of the barn.</summary>
    public void OnFadeOutComplete()
    {
        if (Shown.Any())
            return;
        _lastShownWidgetIndex = -1;
        TryShowQueuedWidgets();
    }

    public void StopHideTimer() => _hideWidgetsTimer?.Stop();

    void OnFadeInComplete()
    {
        bool isLast = !TryShowQueuedWidgets();
        if (isLast)
            Timer.SetTimeout(ref _hideWidgetsTimer, HideProgressWidgets, Timestamp.Now + Duration.Seconds(HideDelay));
    }

    void HideProgressWidgets()
    {
        foreach (var widget in progressWidgets.Take(_lastShownWidgetIndex + 1))
            widget.FadeOut(_ => OnFadeOutComplete());
    }
}
