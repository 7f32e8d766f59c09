namespace Corvane.Gui.Shell;

/// <summary>The bars that show the progress of goals, and the goals that wait for a free bar.</summary>
/// <remarks>Each new goal gets the next bar. After a while, all bars disappear together. Only then are they used again.</remarks>
/// <param name="place">Finds a position for a bar that is about to appear.</param>
sealed class ProgressWidgetQueue(Action<UIComponent> place)
{
    /// <summary>The time between the appearance of the last goal and the call of <see cref="HideProgressWidgets"/>, in seconds.</summary>
    const int HideDelay = 1;

    readonly List<ProgressWidgetData> _widgetsToShow = [];

    /// <summary>The index of the last bar in use, or -1 if all are free.</summary>
    int _lastShownWidgetIndex = -1;

    Timer? _hideWidgetsTimer;

    public ProgressWidgetView[] progressWidgets { get; } = [new(), new()];

    public IEnumerable<ProgressWidgetData> Shown => progressWidgets.Select(bar => bar.Data).OfType<ProgressWidgetData>();

    /// <summary>Adds a goal. If it is already visible, it stays visible for longer.</summary>
    public void Add(ProgressWidgetData data, bool tryShowWidgets)
    {
        if (Array.Find(progressWidgets, bar => bar.Data?.Equals(data) == true) is { } shown)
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

    /// <summary>Removes waiting goals. Visible ones stay.</summary>
    public void RemoveWaiting(Predicate<ProgressWidgetData> match) => _widgetsToShow.RemoveAll(match);

    /// <summary>Shows the next goal that waits. Returns false if there is none, or no free bar.</summary>
    public bool TryShowQueuedWidgets()
    {
        if (_widgetsToShow.Count == 0 || _lastShownWidgetIndex == progressWidgets.Length - 1)
            return false;
        StopHiding();
        var bar = progressWidgets[++_lastShownWidgetIndex];
        place(bar);
        bar.SetData(_widgetsToShow[0]);
        _widgetsToShow.RemoveAt(0);
        bar.FadeIn(OnFadeInComplete);
        return true;
    }

    /// <summary>Makes all bars available again once none is visible, and shows the next goal.</summary>
    public void OnFadeOutComplete(ProgressWidgetView _)
    {
        if (Shown.Any())
            return;
        _lastShownWidgetIndex = -1;
        TryShowQueuedWidgets();
    }

    /// <summary>Stops the timer that hides the bars. It starts again when the next one has appeared.</summary>
    public void StopHiding() => _hideWidgetsTimer?.Stop();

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
}
