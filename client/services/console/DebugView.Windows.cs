using Corvane.Gui;

namespace Corvane.Services;

// Windows above the game, such as the log. While one is open, the game ignores all input.
public sealed partial class DebugView
{
    readonly List<TaskCompletionSource> _openWindows = [];
    int _windowCount;

    /// <param name="draw">Draws the window. Called in each frame. Returning true closes the window.</param>
    /// <param name="size">The size of the window as a fraction of the screen.</param>
    /// <returns>A task that completes when the window has closed.</returns>
    public static Task DrawWindowAsync(Func<DebugGui, bool> draw, Vector2 size) =>
        Instance?.ShowWindow(draw, size) ?? Task.FromException(new InvalidOperationException("This build has no console."));

    /// <inheritdoc cref="DrawWindowAsync"/>
    public static void DrawWindow(Func<DebugGui, bool> draw, Vector2 size) => DrawWindowAsync(draw, size).Forget();

    /// <summary>Opens a window with the log. It starts at the newest lines, and buttons lead to older ones.</summary>
    public static void ShowLogs()
    {
        const int pageSize = 100;
        int page = (GameDebug.LogCount + pageSize - 1) / pageSize;
        string text = GameDebug.GetLog(page, pageSize);
        bool goesToTop = false, goesToEnd = true;
        DrawWindow(Draw, new(.8f));

        bool Draw(DebugGui gui)
        {
            using (gui.Row())
            {
                if (gui.Button(GameDebug.GetErrorsLabel("Copy Logs"), Dark))
                    GameDebug.CopyLog();
                if (BugReports.Current is { } reports && gui.Button("Send to slack"))
                    reports.Open();
                if (page > 1 && gui.Button("Prev"))
                    Turn(-1);
                if (gui.Button("Next"))
                    Turn(page * pageSize < GameDebug.LogCount ? 1 : 0);
            }
            using var scroll = gui.Scroll(0);
            if (goesToTop)
                gui.ScrollHere();
            gui.Text(text);
            if (goesToEnd)
                gui.ScrollHere();
            goesToTop = goesToEnd = false;
            return false;
        }

        void Turn(int pages)
        {
            page += pages;
            text = GameDebug.GetLog(page, pageSize);
            goesToTop = pages != 0;
        }
    }

    public static void ShowCreateSnapshotDialog()
    {
        string name = "";
        DrawWindow(Draw, new(.46f, .23f));

        bool Draw(DebugGui gui)
        {
            using (gui.BeginHorizontalWithLabel("Snapshot name"))
                gui.Field("", ref name);
            if (!gui.Button("Create"))
                return false;
            Snapshot.Create(name);
            return true;
        }
    }

    async Task ShowWindow(Func<DebugGui, bool> draw, Vector2 size)
    {
        var before = _state;
        var closed = new TaskCompletionSource();
        _openWindows.Add(closed);
        using (ScreenController.LockScreen())
        using (App.Debug.Add($"Window {++_windowCount}", Draw, GetWindowPosition))
        {
            DoCollapse();
            await closed.Task;
        }
        _openWindows.Remove(closed);
        if (before != State.Collapsed && !IsDestroyed)
            DoExpand(criticalState: before == State.Critical);

        void Draw(DebugGui gui)
        {
            bool isDone = false;
            // The close button must work even if the content throws an exception.
            using (gui.Scroll(-ButtonRow))
                TryDraw(() => isDone = draw(gui));
            if (isDone || gui.Button("Close"))
                closed.TrySetResult();
        }

        DebugPanelPosition? GetWindowPosition(Vector2 screen) =>
            new(new(screen.X * (1 - size.X) / 2, screen.Y * (1 - size.Y) / 2, screen.X * size.X, screen.Y * size.Y));
    }

    /// <summary>Closes all windows. The code that waits for them continues.</summary>
    void CloseWindows()
    {
        foreach (var window in _openWindows.ToArray())
            window.TrySetResult();
    }
}
