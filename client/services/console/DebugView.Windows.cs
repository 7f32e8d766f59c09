using Corvane.Gui;

namespace Corvane.Services;

// Windows above the game, such as the log. While one is open, the game ignores all input.
public sealed partial class DebugView
{
    /// <summary>Completes when the run of the game ends, or when the console is destroyed. All windows then close.</summary>
    readonly TaskCompletionSource _end = new();

    /// <param name="draw">Draws the window. Called in each frame. Returning true closes the window.</param>
    /// <param name="size">The size of the window as a fraction of the screen.</param>
    /// <returns>A task that completes when the window has closed.</returns>
    public static Task DrawWindowAsync(Func<DebugGui, bool> draw, Vector2 size) =>
        Instance?.ShowWindow(draw, size) ?? Task.FromException(new InvalidOperationException("This build has no console."));

    /// <inheritdoc cref="DrawWindowAsync"/>
    public static void DrawWindow(Func<DebugGui, bool> draw, Vector2 size) => DrawWindowAsync(draw, size).Forget();

    public static void ShowLogs() => DrawWindow(new LogWindow().Draw, new(.8f));

    public static void ShowCreateSnapshotDialog()
    {
        string name = "";
        DrawWindow(gui =>
        {
            using (gui.BeginHorizontalWithLabel("Snapshot name"))
                gui.Field("", ref name);
            bool isDone = gui.Button("Create");
            if (isDone)
                Snapshot.Create(name);
            return isDone;
        }, new(.46f, .23f));
    }

    void CloseWindows() => _end.TrySetResult();

    /// <summary>Shows a window until it is closed. In the meantime, the console is collapsed, because it would overlap the window.</summary>
    async Task ShowWindow(Func<DebugGui, bool> draw, Vector2 size)
    {
        var consoleState = _state;
        var closed = new TaskCompletionSource();
        // Panels with the same title would share one window, so the title contains a unique number.
        using (ScreenController.LockScreen())
        using (App.Debug.Add($"Window {closed.Task.Id}", Draw, GetCentredArea))
        {
            DoCollapse();
            await Task.WhenAny(closed.Task, _end.Task);
        }
        if (consoleState != State.Collapsed && !IsDestroyed)
            DoExpand(criticalState: consoleState == State.Critical);

        void Draw(DebugGui gui)
        {
            bool isDone = false;
            // The close button must work even if the content throws an exception.
            using (gui.Scroll(-ButtonRow))
                TryDraw(() => isDone = draw(gui));
            if (isDone || gui.Button("Close"))
                closed.TrySetResult();
        }

        DebugPanelPosition? GetCentredArea(Vector2 screen) =>
            new(new(screen.X * (1 - size.X) / 2, screen.Y * (1 - size.Y) / 2, screen.X * size.X, screen.Y * size.Y));
    }
}
