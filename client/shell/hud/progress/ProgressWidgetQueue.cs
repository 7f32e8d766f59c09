namespace Corvane.Gui.Shell;

/// <summary>The widgets that show the progress of goals, and a queue of goals for which no widget is free.</summary>
/// <remarks>
/// Widgets fade in one after another. A moment after the last one has appeared, a timer lets all of them fade out together.
/// When none is visible any more, all are free again, and the next goals in the queue appear.
/// </remarks>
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

    /// <summary>Adds a goal to the queue. If it is already visible, it stays visible for longer instead, even if it has begun to fade out.</summary>
    /// <param name="tryShowWidgets">Whether to show the next goal of the queue at once if a widget is free.</param>
    public void Add(ProgressWidgetData data, bool tryShowWidgets)
    {
        if (Array.Find(progressWidgets, widget => widget.Data?.Equals(data) == true) is { } shown)
        {
            StopHiding();
            shown.FadeIn(OnFadeInComplete);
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
        if (_widgetsToShow.Count == 0 || _lastShownWidgetIndex == progressWidgets.Length - 1)
            return false;
        StopHiding();
        var widget = progressWidgets[++_lastShownWidgetIndex];
        place(widget);
        widget.SetData(_widgetsToShow[0]);
        _widgetsToShow.RemoveAt(0);
        widget.FadeIn(OnFadeInComplete);
        return true;
    }

    void OnFadeInComplete(ProgressWidgetView _)
    {
        if (!TryShowQueuedWidgets())
            Timer.SetTimeout(ref _hideWidgetsTimer, HideProgressWidgets, Timestamp.Now + Duration.Seconds(HideDelay));
    }

    void HideProgressWidgets()
    {
        for (int i = 0; i <= _lastShownWidgetIndex; i++)
            progressWidgets[i].FadeOut(OnFadeOutComplete);
    }

    /// <summary>Called when any widget has disappeared, also that of the barn. If no goal is visible any more, the next ones appear.</summary>
    public void OnFadeOutComplete(ProgressWidgetView _)
    {
        if (Shown.Any())
            return;
        _lastShownWidgetIndex = -1;
        TryShowQueuedWidgets();
    }

    /// <summary>Stops the timer that hides the widgets. It starts again when the next widget has appeared.</summary>
    public void StopHiding() => _hideWidgetsTimer?.Stop();
}
