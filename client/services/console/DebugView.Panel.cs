using Corvane.Gui;
using Corvane.Network;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Services;

// The open console: data about the player and the connection, switches, and the panels of all components that have one.
public sealed partial class DebugView
{
    const float ButtonRow = 32;

    const float SecondsBetweenSearches = 2;

    const int DisplaysInARow = 3;

    IReadOnlyList<IDebugWidget> _debugWidgets = [];

    /// <summary>Shows how many coins the player needs to buy everything. Created when the developer first opens it, because it queries all modules.</summary>
    DeficitDebug? _deficitDebug;

    bool _showsDeficit;
    double _nextSearch;

    static bool HasPlayer => Profile.current is ClientProfile { initialized: true };

    void DrawPanel(DebugGui gui)
    {
        using (gui.Scroll(_state == State.Critical ? 0 : -ButtonRow))
        {
            DrawIdentity(gui);
            DrawConnection(gui);
            DrawSwitches(gui);
            gui.Separator();
            if (_state != State.Critical && HasPlayer)
                DrawWidgets(gui);
        }
        if (_state != State.Critical && gui.Button("Collapse", size: new(-1, 0)))
            DoCollapse();
    }

    static void DrawIdentity(DebugGui gui)
    {
        const float labelWidth = 84;
        var player = HasPlayer ? Status.InstanceReadonly : null;
        string? profileId = Profile.current?.id, deviceId = Connection.DeviceId;
        gui.DualLabel("Version:", AppVersion.App.GetFullVersion(), labelWidth);
        if (Connection.ServerVersion is { } server)
            gui.DualLabel("Server:", server.Name, labelWidth);
        gui.DualLabel("InnerId:", $"{player?.ShortId} ({player?.innerId})", labelWidth);
        gui.DualLabel("ProfileId:", profileId ?? "", labelWidth);
        // The ID is masked, because anybody who sees it on a screenshot could log in as the player.
        gui.DualLabel("DeviceId:", Secrets.Mask(deviceId) ?? "", labelWidth);
        if (player != null)
            gui.DualLabel("Paying User:", $"{Payments.InstanceReadonly.ltv > 0}", labelWidth);
        using (gui.Row())
        {
            if (gui.Button("InnerId"))
                App.Platform.Clipboard = player?.ShortId ?? "";
            if (gui.Button("ProfileId"))
                App.Platform.Clipboard = profileId ?? "";
            if (gui.Button("DeviceId"))
                App.Platform.Clipboard = deviceId ?? "";
            gui.Text("to the clipboard");
        }
    }

    void DrawConnection(DebugGui gui)
    {
        var connection = Connection.Current;
        gui.Text($"Connection: {connection?.CurrentState.ToString() ?? "<NONE>"}");
        gui.Text($"Last request: {connection?.LastRequestIdx}  Request queue: {connection?.RequestsCount}");
        if (HasPlayer && gui.Button("Money deficit info"))
            _showsDeficit = !_showsDeficit;
        if (HasPlayer && _showsDeficit)
            (_deficitDebug ??= new()).DrawGUI(gui);
        using var row = gui.Row();
        if (HasPlayer && gui.Button("Create Snapshot"))
            ShowCreateSnapshotDialog();
        if (_state != State.Critical && gui.Button("Restart"))
            Initialization.RestartGame(resetProfile: true, resetSession: true).Forget();
    }

    void DrawSwitches(DebugGui gui)
    {
        using (gui.Row())
        {
            if (gui.Button(GameDebug.GetErrorsLabel("Logs"), Dark))
                ShowLogs();
            if (gui.Button("Copy Logs"))
                GameDebug.CopyLog();
            if (BugReports.Current is { } reports && gui.Button("Logs to slack"))
                reports.Open();
        }
        using (gui.Row())
        {
            Switch("Error", ref _errorEnabled);
            Switch("Request", ref _connectionEnabled);
        }
        foreach (var displays in Features.All<StatusDisplay>().Chunk(DisplaysInARow))
        {
            using var row = gui.Row();
            foreach (var display in displays)
                if (gui.Button($"{display.Name}: {(display.IsOn ? "ON" : "OFF")}"))
                    display.IsOn = !display.IsOn;
        }

        void Switch(string name, ref bool isOn)
        {
            if (gui.Button($"{name}: {(isOn ? "ON" : "OFF")}"))
                isOn = !isOn;
        }
    }

    void DrawWidgets(DebugGui gui)
    {
        if (_firstWidget is { } last)
        {
            gui.Text($"Last cheat widget: {last.Target?.GetType().Name}");
            TryDraw(() => last(gui));
        }
        else
        {
            gui.Text("Last cheat here...");
            gui.Text("-------------------");
        }
        gui.Separator();
        if (_nextSearch < App.Clock.Now)
            FindWidgets();
        foreach (var widget in _debugWidgets)
        {
            // The component may have been destroyed or disabled since the last search.
            if (widget is Component { IsDestroyed: true } || !widget.DebugEnabled)
                continue;
            gui.Label(widget);
            TryDraw(() => widget.DebugGUI(gui));
            gui.Separator();
        }
    }

    /// <summary>Finds all components that have a panel. Tutorials come first, followed by screens.</summary>
    void FindWidgets()
    {
        _nextSearch = App.Clock.Now + SecondsBetweenSearches;
        List<IDebugWidget> found = [];
        foreach (var scene in App.Scenes.Loaded)
            foreach (var widget in scene.All<IDebugWidget>())
                if (widget.DebugEnabled)
                    found.Add(widget);
        _debugWidgets = [.. found.OrderBy(widget => widget switch { TutorialBehaviour => 0, UIScreen => 1, _ => 2 })];
    }
}
