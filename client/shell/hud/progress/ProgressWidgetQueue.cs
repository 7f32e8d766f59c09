namespace Corvane.Gui.Shell;

/// <summary>Shows the progress of goals in a few widgets. Goals for which there is no widget wait in a queue.</summary>
/// <remarks>Goals are shown in batches: their widgets appear one after another, and disappear together. Only then does the next batch begin.</remarks>
/// <param name="place">Finds a position for a widget that is about to appear.</param>
sealed class ProgressWidgetQueue(Action<UIComponent> place)
{
    /// <summary>The time from the appearance of a batch's last widget to <see cref="HideProgressWidgets"/>, in seconds.</summary>
    const int HideDelay = 1;

    /// <summary>The goals in the queue, the oldest first.</summary>
    readonly List<ProgressWidgetData> _widgetsToShow = [];

    /// <summary>The index of the last widget that the current batch has used, or -1 between two batches.</summary>
    int _lastShownWidgetIndex = -1;

    Timer? _hideWidgetsTimer;

    public ProgressWidgetView[] progressWidgets { get; } = [new(), new()];

    public IEnumerable<ProgressWidgetData> Shown => progressWidgets.Select(widget => widget.Data).OfType<ProgressWidgetData>();

    /// <summary>Adds a goal to the queue. If it is already visible, it stays visible for longer instead, even if the others are fading out.</summary>
    /// <param name="tryShowWidgets">Whether to show the next goal of the queue at once if the batch has a free widget.</param>
    public void Add(ProgressWidgetData data, bool tryShowWidgets)
    {
        if (Array.Find(progressWidgets, widget => widget.Data?.Equals(data) == true) is { } visible)
        {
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

    /// <summary>Adds the next goal to the current batch, and the others when it has appeared. Returns false if no goal or no widget is left.</summary>
    public bool TryShowQueuedWidgets()
    {
        bool isBatchFull = _lastShownWidgetIndex == progressWidgets.Length - 1;
        if (isBatchFull || _widgetsToShow.Count == 0)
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

    /// <summary>Begins the next batch if no goal is visible any more. Also called when the barn's bar has disappeared, because goals may wait for it.</summary>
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
        if (!TryShowQueuedWidgets())
            Timer.SetTimeout(ref _hideWidgetsTimer, HideProgressWidgets, Timestamp.Now + Duration.Seconds(HideDelay));
    }

    void HideProgressWidgets()
    {
        foreach (var widget in progressWidgets.Take(_lastShownWidgetIndex + 1))
            widget.FadeOut(_ => OnFadeOutComplete());
    }
}
