using Corvane.Network;

namespace Corvane.Services;

/// <summary>The developers' console. Only builds with <see cref="AppVersion.BuildFlags.Cheat"/> have it.</summary>
/// <remarks>It starts as a small bar at the bottom of the screen, and a click on the bar opens it. The first error appears at the top of the screen.</remarks>
public sealed partial class DebugView : Component
{
    /// <summary>The width of the open console as a fraction of the screen.</summary>
    const float Width = .3f;

    const float ErrorHeight = 24;

    /// <summary>The size of the window for which the console isn't scaled.</summary>
    static readonly Vector2 ReferenceSize = new(1280, 720);

    static readonly Vector2 BarSize = new(76, 24);

    static readonly Color ErrorColor = new(1, 0, 0, .7f);

    /// <summary>The background colour of the bar and of buttons with red text.</summary>
    static readonly Color Dark = Color.Hex(0x2B2B33);

    static readonly Color Good = Color.Hex(0x2C7A3A);

    bool _expanded, _errorEnabled = true, _connectionEnabled;

    /// <summary>Whether an error that stops the game has opened the console. The console then only shows information, and can't be collapsed.</summary>
    bool _criticalState;

    string? _lastFailure;

    /// <summary>Draws the controls at the top of the open console. This is the value of <see cref="LastWidget"/> when the console opened.</summary>
    Action<DebugGui>? _firstWidget;

    /// <summary>The event that is dispatched when the console opens or collapses.</summary>
    /// <param name="newState">Whether the console is open now.</param>
    public readonly record struct OnStateChanged(bool newState) : EventManager.IEvent;

    /// <summary>Draws the group of controls that the developer used last. When the console next opens, the group is at the top.</summary>
    public static Action<DebugGui>? LastWidget { get; set; }

    static DebugView? Instance { get => field.Alive(); set; }

    static bool HasPlayer => Profile.current is ClientProfile { initialized: true };

    /// <summary>Shows or hides the console. This also works in builds that normally don't have one.</summary>
    public static void SetActive(bool value)
    {
        GameDebug.CreateDebugEnvironment();
        App.Debug.IsOpen = value;
        if (!value)
            TextOverlap.IsHighlighted = false;
    }

    /// <summary>Collapses the console. Does nothing if there is no console.</summary>
    public static void Collapse() => Instance?.DoCollapse();

    /// <summary>Opens the console. Does nothing if there is no console.</summary>
    /// <param name="criticalState">Whether an error has stopped the game. The console then only shows information and can't be collapsed.</param>
    public static void Expand(bool criticalState = false) => Instance?.DoExpand(criticalState);

    protected override void OnCreate()
    {
        Instance = this;
        // The windows show the player's data, so they close when the run of the game ends.
        GameRun.Current.Own(CloseWindows);
        Own(App.Debug.Add("Console", gui => Guard(() => DrawConsole(gui)), GetPanelPosition));
        Own(App.Debug.Add("Error", DrawError, screen =>
            _errorEnabled && !_expanded && GameDebug.FirstError != null ? new(new(0, 0, screen.X, ErrorHeight), IsBar: true) : null));
        App.Debug.IsOpen = true;
    }

    protected override void OnDestroy()
    {
        App.Debug.IsOpen = false;
        CloseWindows();
    }

    void DoCollapse()
    {
        _expanded = _criticalState = false;
        EventManager.Instance.Dispatch(new OnStateChanged(false));
    }

    void DoExpand(bool criticalState)
    {
        _criticalState = criticalState;
        if (_expanded)
            return;
        _expanded = true;
        _firstWidget = LastWidget;
        EventManager.Instance.Dispatch(new OnStateChanged(true));
    }

    DebugPanelPosition? GetPanelPosition(Vector2 screen) => _expanded
        ? new(new(screen.X * (1 - Width), 0, screen.X * Width, screen.Y))
        : new(new((screen.X - BarSize.X) / 2, screen.Y - BarSize.Y, BarSize.X, BarSize.Y), IsBar: true);

    void DrawConsole(DebugGui gui)
    {
        var scale = App.Window.Size / ReferenceSize;
        App.Debug.Font = Fonts.Text;
        App.Debug.Scale = Math.Min(scale.X, scale.Y) / App.Window.Scale;
        if (_connectionEnabled && Connection.Current is { } connection)
            DrawRequests(gui, connection);
        DrawStatus(gui);
        if (_expanded)
            DrawPanel(gui);
        else if (gui.Button("Console", Dark, BarSize))
            DoExpand(criticalState: false);
    }

    void DrawError(DebugGui gui)
    {
        if (gui.Button(GameDebug.FirstError ?? "", ErrorColor, new(-1, ErrorHeight)))
            ShowLogs();
    }

    /// <summary>Draws the status displays that are switched on, below the counters of the HUD. They don't receive clicks.</summary>
    void DrawStatus(DebugGui gui)
    {
        const float width = 330, lineHeight = 20;
        float top = 90;
        foreach (var display in Features.All<StatusDisplay>())
            if (display.IsOn)
                Guard(() => DrawLines(display.Show()));

        void DrawLines((string Text, bool IsGood) shown)
        {
            foreach (string line in shown.Text.Split('\n'))
            {
                gui.Bar(new(0, top, width, lineHeight), (shown.IsGood ? Good : Dark).Fade(.75f), line);
                top += lineHeight;
            }
        }
    }

    /// <summary>Draws a bar for each request that has no response yet. A line in the bar grows with the waiting time.</summary>
    static void DrawRequests(DebugGui gui, ClientConnection connection)
    {
        const float lengthPerSecond = 10, thickness = 3, wholeWidth = 10_000;
        float top = ErrorHeight;
        foreach (var request in connection.Requests.OrderBy(request => request.state == RequestState.InQueue))
        {
            var data = request.Context();
            double age = App.Clock.Now - data.createTime;
            var color = request.state == RequestState.InQueue ? new Color(0, 1, 0, 1) : new Color(0, 0, 1, 1);
            gui.Bar(new(0, top, wholeWidth, ErrorHeight), color.Fade(.5f), $"#{data.clientRequestId} {request.module}:{request.name} ({age:F2}s)");
            gui.Bar(new(0, top + ErrorHeight - thickness, (float)age * lengthPerSecond, thickness), color);
            top += ErrorHeight;
        }
    }

    /// <summary>Calls a method that draws something, and logs its exception. An exception that occurs in every frame is logged only once.</summary>
    void Guard(Action draw)
    {
        try
        {
            draw();
        }
        catch (Exception failure)
        {
            if (failure.Message != _lastFailure)
                Log.Exception(failure);
            _lastFailure = failure.Message;
        }
    }
}
