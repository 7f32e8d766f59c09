using Corvane.Kit;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>
/// The developers' console. Collapsed, it is a small bar at the foot of the screen, with the first error across the top;
/// a click opens the panel. Only builds with <see cref="AppVersion.BuildFlags.Cheat"/> have one.
/// </summary>
public sealed partial class DebugView : Component
{
    /// <summary>Of the screen.</summary>
    const float Width = .3f;

    const float ErrorHeight = 24;

    /// <summary>Where panels have their usual size.</summary>
    static readonly Vector2 ReferenceSize = new(1280, 720);

    static readonly Vector2 BarSize = new(76, 24);

    static readonly Color ErrorColor = new(1, 0, 0, .7f);

    /// <summary>Behind red letters, and for the bar.</summary>
    static readonly Color Dark = Color.Hex(0x2B2B33);

    static readonly Color Good = Color.Hex(0x2C7A3A);

    static DebugView? s_instance;

    bool _expanded, _errorEnabled = true, _connectionEnabled;

    /// <summary>Opened by what keeps the player from going on: then it only informs.</summary>
    bool _criticalState;

    string? _lastFailure;

    /// <summary>Stays while the console is open, or the next click would hit something else.</summary>
    Action<DebugGui>? _firstWidget;

    /// <summary>The console was opened or closed.</summary>
    public readonly record struct OnStateChanged(bool newState) : EventManager.IEvent;

    /// <summary>Draws the block that the developer used last. When the console opens next, it stands above all others.</summary>
    public static Action<DebugGui>? LastWidget { get; set; }

    static DebugView? Instance => s_instance.Alive();

    /// <summary>Before the login there is nothing to say about the player.</summary>
    static bool HasPlayer => Profile.current is ClientProfile { initialized: true };

    /// <summary>Brings the console into a build that began without it, or hides it.</summary>
    public static void SetActive(bool value)
    {
        GameDebug.CreateDebugEnvironment();
        App.Debug.IsOpen = value;
        if (!value)
            TextOverlap.IsHighlighted = false;
    }

    /// <summary>Without a console nothing happens.</summary>
    public static void Collapse() => Instance?.DoCollapse();

    /// <inheritdoc cref="Collapse"/>
    public static void Expand(bool criticalState = false) => Instance?.DoExpand(criticalState);

    protected override void OnCreate()
    {
        s_instance = this;
        // What they show goes with the player.
        GameRun.Current.Own(CloseWindows);
        Own(App.Debug.Add("Console", gui => Guard(() => DrawConsole(gui)), GetPlace));
        Own(App.Debug.Add("Error", DrawError, screen => _errorEnabled && !_expanded && GameDebug.FirstError != null ? new(new(0, 0, screen.X, ErrorHeight), IsBar: true) : null));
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

    DebugPanelPosition? GetPlace(Vector2 screen) => _expanded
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

    /// <summary>Below the counters of the HUD. One can play on with it.</summary>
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

    /// <summary>One bar for each request under way. It grows as long as the answer is missing.</summary>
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

    /// <summary>What fails is tried again in the next frame, but one failure is one entry of the log.</summary>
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
