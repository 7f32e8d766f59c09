/*
 * Draws the open console from top to bottom while its state isn't Collapsed. Each button is drawn
 * and its click handled in the same call, so a click can change what the rest of the pass draws.
 * Two conditions decide what appears: whether an initialized player profile exists, and whether an
 * error has stopped the game. The switches write to fields and displays that the overlay reads, so
 * their effect outlasts the open console.
 */
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// The open console: data about the player and the connection, buttons, switches, and the panels of all components that have one.
public sealed partial class DebugView
{
    /// <summary>The height of a button, including the space above it.</summary>
    const float ButtonRow = 32;

    readonly DebugWidgetList _debugWidgets = new();
    /// <summary>
    /// Kept for the life of the console, so the section stays open and its calculated prices remain
    /// when the console collapses.
    /// </summary>
    readonly DeficitDebug _deficitDebug = new();

    /// <summary>
    /// Evaluated anew on each use, because the console can also be open before a profile is
    /// initialized. Check it before reading the player's data.
    /// </summary>
    static bool HasPlayer => Profile.current is ClientProfile { initialized: true };
    bool IsCritical => _state == State.Critical;

    void DrawPanel(DebugGui gui)
    {
        // Leaves space for the button below.
        using (gui.Scroll(IsCritical ? 0 : -ButtonRow))
        {
            DrawIdentity(gui);
            DrawConnection(gui);
            if (HasPlayer)
                _deficitDebug.DrawGUI(gui);
            DrawActions(gui);
            DrawSwitches(gui);
            gui.Separator();
            if (HasPlayer && !IsCritical)
                DrawWidgets(gui);
        }
        // Stands outside the scroll area, so it stays in view however long the panels are.
        if (!IsCritical && gui.Button("Collapse", size: new(-1, 0)))
            DoCollapse();
    }

    static void DrawIdentity(DebugGui gui)
    {
        const float labelWidth = 84;
        // Null without a player. The InnerId row then shows only " ()", and its button copies an
        // empty text.
        var player = HasPlayer ? Status.InstanceReadonly : null;
        (string Name, string Shown, string? Copied)[] ids =
        [
            ("InnerId", $"{player?.ShortId} ({player?.innerId})", player?.ShortId),
            ("ProfileId", Profile.current?.id ?? "", Profile.current?.id),
            // Only the button gives the whole ID, because anybody who sees it on a screenshot could log in as the player.
            ("DeviceId", Secrets.Mask(Connection.DeviceId) ?? "", Connection.DeviceId)
        ];
        gui.DualLabel("Version:", AppVersion.App.GetFullVersion(), labelWidth);
        if (Connection.ServerVersion is { } server)
            gui.DualLabel("Server:", server.Name, labelWidth);
        foreach (var (name, shown, _) in ids)
            gui.DualLabel($"{name}:", shown, labelWidth);
        if (player != null)
            gui.DualLabel("Paying User:", $"{Payments.InstanceReadonly.ltv > 0}", labelWidth);
        using (gui.Row())
        {
            foreach (var (name, _, copied) in ids)
                if (gui.Button(name))
                    App.Platform.Clipboard = copied ?? "";
            gui.Text("to the clipboard");
        }
    }

    static void DrawConnection(DebugGui gui)
    {
        var connection = Connection.Current;
        gui.Text($"Connection: {connection?.CurrentState.ToString() ?? "<NONE>"}");
        gui.Text($"Last request: {connection?.LastRequestIdx}  Request queue: {connection?.RequestsCount}");
    }

    void DrawActions(DebugGui gui)
    {
        using (gui.Row())
        {
            if (HasPlayer && gui.Button("Create Snapshot"))
                ShowCreateSnapshotDialog();
            if (!IsCritical && gui.Button("Restart"))
                Initialization.RestartGame(resetProfile: true, resetSession: true).Forget();
        }
        using (gui.Row())
        {
            // Opening the log collapses this console. When the log closes, the console returns to
            // its earlier state, including the critical one.
            if (gui.Button(GameDebug.GetErrorsLabel("Logs"), Dark))
                ShowLogs();
            if (gui.Button("Copy Logs"))
                GameDebug.CopyLog();
            if (BugReports.Current is { } reports && gui.Button("Logs to slack"))
                reports.Open();
        }
    }

    /// <summary>Draws the switches for what developers can see without opening the console.</summary>
    void DrawSwitches(DebugGui gui)
    {
        using (gui.Row())
        {
            _errorEnabled = DrawSwitch("Error", _errorEnabled);
            _connectionEnabled = DrawSwitch("Request", _connectionEnabled);
        }
        // Three switches fit in a row, so seven displays give rows of 3, 3 and 1.
        foreach (var displays in Features.All<StatusDisplay>().Chunk(3))
        {
            using var row = gui.Row();
            foreach (var display in displays)
                display.IsOn = DrawSwitch(display.Name, display.IsOn);
        }

        // Returns the state after a possible click, which the caller must store. The label shows
        // the new state only at the next drawing.
        bool DrawSwitch(string name, bool isOn) => gui.Button($"{name}: {(isOn ? "ON" : "OFF")}") ? !isOn : isOn;
    }

    void DrawWidgets(DebugGui gui)
    {
        if (_topCheats is { } cheats)
        {
            gui.Text($"Last cheat widget: {cheats.Target?.GetType().Name}");
            // Guarded separately, so that an exception here doesn't keep the panels below from
            // being drawn.
            TryDraw(() => cheats(gui));
        }
        else
        {
            gui.Text("Last cheat here...");
            gui.Text("-------------------");
        }
        gui.Separator();
        // The list is filtered while the loop runs, so a component that an earlier panel's button
        // destroys or disables is skipped.
        foreach (var widget in _debugWidgets.GetEnabled())
        {
            gui.Label(widget);
            TryDraw(() => widget.DebugGUI(gui));
            gui.Separator();
        }
    }
}
