using Corvane.Network;

namespace Corvane.Services;

/// <summary>The developers' console. Builds with <see cref="AppVersion.BuildFlags.Cheat"/> always have it, others only after <see cref="SetActive"/>.</summary>
/// <remarks>It starts as a small bar at the bottom of the screen, and a click on the bar opens it.</remarks>
public sealed partial class DebugView : Component
{
    /// <summary>The width of the open console as a fraction of the screen.</summary>
    const float Width = .3f;

    static readonly Vector2 BarSize = new(76, 24);

    /// <summary>The background colour of the bar and of buttons with red text.</summary>
    internal static readonly Color Dark = Color.Hex(0x2B2B33);

    State _state;
    string? _lastFailure;

    /// <summary>Critical means that an error has stopped the game. The open console then only shows information, and has no button that collapses it.</summary>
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
        if (!value)
            TextOverlap.IsHighlighted = false;
    }

    /// <summary>Collapses the console. Does nothing if there is no console.</summary>
    public static void Collapse() => Instance?.DoCollapse();

    /// <summary>Opens the console. Does nothing if there is no console.</summary>
    /// <param name="criticalState">Whether an error has stopped the game. The console then only shows information.</param>
    public static void Expand(bool criticalState = false) => Instance?.DoExpand(criticalState);

    protected override void OnCreate()
    {
        Instance = this;
        // The windows show the player's data, so they close when the run of the game ends.
        GameRun.Current.Own(() => _end.TrySetResult());
        // What the console shows depends on many parts of the game, any of which can fail. The error is only a text.
        Own(App.Debug.Add("Console", gui => TryDraw(() => DrawConsole(gui)), GetPosition));
        Own(App.Debug.Add("Error", DrawError, GetErrorPosition));
        App.Debug.IsOpen = true;
    }

    protected override void OnDestroy()
    {
        App.Debug.IsOpen = false;
        _end.TrySetResult();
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

    DebugPanelPosition? GetPosition(Vector2 screen) => _state == State.Collapsed
        ? new(new((screen.X - BarSize.X) / 2, screen.Y - BarSize.Y, BarSize.X, BarSize.Y), IsBar: true)
        : new(new(screen.X * (1 - Width), 0, screen.X * Width, screen.Y));

    void DrawConsole(DebugGui gui)
    {
        // These apply to all debug panels. They are set in each frame, because the player can resize the window: at 1280 x 720, nothing is scaled.
        var scale = App.Window.Size / new Vector2(1280, 720);
        App.Debug.Font = Fonts.Text;
        App.Debug.Scale = Math.Min(scale.X, scale.Y) / App.Window.Scale;
        if (_connectionEnabled && Connection.Current is { } connection)
            DrawRequests(gui, connection);
        DrawStatus(gui);
        if (_state != State.Collapsed)
            DrawPanel(gui);
        else if (gui.Button("Console", Dark, BarSize))
            DoExpand(criticalState: false);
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
