namespace Corvane.Services;

/// <summary>The developers' console. It starts as a small bar at the bottom of the screen, and a click on the bar opens it.</summary>
/// <remarks>
/// Builds with the flag <c>Cheat</c> always have it, others only after <see cref="SetActive"/>. DebugView.Panel.cs draws the open console, and
/// DebugView.Overlay.cs what is visible without opening it. DebugView.Windows.cs and DebugView.Grid.cs open windows, such as the log.
/// </remarks>
public sealed partial class DebugView : Component
{
    static readonly Vector2 BarSize = new(76, 24);

    /// <summary>The background colour of the bar and of buttons with red text.</summary>
    internal static readonly Color Dark = Color.Hex(0x2B2B33);

    State _state;
    string? _lastFailure;

    /// <summary>The value of <see cref="LastWidget"/> when the console opened. The open console shows this one, so that its buttons don't move.</summary>
    Action<DebugGui>? _topCheats;

    /// <summary>Critical means that an error has stopped the game. The open console then lacks the cheats and the buttons Restart and Collapse.</summary>
    enum State { Collapsed, Expanded, Critical }

    /// <summary>The event that is dispatched when the console opens or collapses.</summary>
    /// <param name="newState">Whether the console is open now.</param>
    public readonly record struct OnStateChanged(bool newState) : EventManager.IEvent;

    /// <summary>Draws the group of controls that the developer used last. When the console next opens, the group is at the top.</summary>
    public static Action<DebugGui>? LastWidget { get; set; }

    static DebugView? Instance { get => field.Alive(); set; }

    /// <summary>Shows or hides the console. Creates it if necessary.</summary>
    public static void SetActive(bool value)
    {
        GameDebug.CreateDebugEnvironment();
        App.Debug.IsOpen = value;
        // Only the console can switch off the marks for texts that are too long.
        if (!value)
            TextOverlap.IsHighlighted = false;
    }

    /// <summary>Collapses the console. Does nothing if there is no console.</summary>
    public static void Collapse() => Instance?.DoCollapse();

    /// <summary>Opens the console. Does nothing if there is no console.</summary>
    /// <param name="criticalState">Whether an error has stopped the game. The console then has no cheats.</param>
    public static void Expand(bool criticalState = false) => Instance?.DoExpand(criticalState);

    protected override void OnCreate()
    {
        Instance = this;
        // The windows show the player's data, which the next run of the game replaces.
        GameRun.Current.Own(CloseWindows);
        // A panel that throws an exception would be removed.
        Own(App.Debug.Add("Console", gui => TryDraw(() => DrawConsole(gui)), GetPosition));
        Own(App.Debug.Add("Error", gui => TryDraw(() => DrawError(gui)), GetErrorPosition));
        App.Debug.IsOpen = true;
    }

    protected override void OnDestroy()
    {
        App.Debug.IsOpen = false;
        CloseWindows();
    }

    void DoCollapse()
    {
        _state = State.Collapsed;
        EventManager.Instance.Dispatch(new OnStateChanged(false));
    }

    void DoExpand(bool criticalState)
    {
        bool wasCollapsed = _state == State.Collapsed;
        _state = criticalState ? State.Critical : State.Expanded;
        if (!wasCollapsed)
            return;
        _topCheats = LastWidget;
        EventManager.Instance.Dispatch(new OnStateChanged(true));
    }

    DebugPanelPosition? GetPosition(Vector2 screen)
    {
        const float openWidth = .3f;
        var bar = new RectF((screen.X - BarSize.X) / 2, screen.Y - BarSize.Y, BarSize.X, BarSize.Y);
        var panel = new RectF(screen.X * (1 - openWidth), 0, screen.X * openWidth, screen.Y);
        return _state == State.Collapsed ? new(bar, IsBar: true) : new(panel);
    }

    void DrawConsole(DebugGui gui)
    {
        ScalePanels();
        DrawRequests(gui);
        DrawStatus(gui);
        if (_state != State.Collapsed)
            DrawPanel(gui);
        else if (gui.Button("Console", Dark, BarSize))
            DoExpand(criticalState: false);
    }

    /// <summary>Scales all developer panels with the window, which can be resized at any time. At 1280 x 720, they have their original size.</summary>
    static void ScalePanels()
    {
        var scale = App.Window.Size / new Vector2(1280, 720);
        App.Debug.Font = Fonts.Text;
        App.Debug.Scale = Math.Min(scale.X, scale.Y) / App.Window.Scale;
    }

    /// <summary>Draws something and logs its exception, unless the last one had the same message. Most exceptions occur again in each frame.</summary>
    void TryDraw(Action draw)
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
