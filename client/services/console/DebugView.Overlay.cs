using Corvane.Network;

namespace Corvane.Services;

// What developers can see above the game without opening the console: the first error, the waiting requests, and live values such as the frame rate.
public sealed partial class DebugView
{
    /// <summary>The height of the bar with the error at the top of the screen, and of the bars for requests below it.</summary>
    const float ErrorHeight = 24;

    static readonly Color ErrorColor = new(1, 0, 0, .7f), Good = Color.Hex(0x2C7A3A);

    /// <summary>Whether the error and the requests are shown. The open console has a switch for each.</summary>
    bool _errorEnabled = true, _connectionEnabled;

    /// <summary>Returns the position of the bar with the first error, or null to hide it.</summary>
    DebugPanelPosition? GetErrorPosition(Vector2 screen) =>
        _errorEnabled && _state == State.Collapsed && GameDebug.FirstError != null ? new(new(0, 0, screen.X, ErrorHeight), IsBar: true) : null;

    void DrawError(DebugGui gui)
    {
        if (gui.Button(GameDebug.FirstError ?? "", ErrorColor, new(-1, ErrorHeight)))
            ShowLogs();
    }

    /// <summary>Draws a bar for each request without a response: blue if it was sent, otherwise green. A line in the bar grows with the waiting time.</summary>
    void DrawRequests(DebugGui gui)
    {
        if (!_connectionEnabled || Connection.Current is not { } connection)
            return;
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

    /// <summary>Draws the status displays that are switched on, below the counters of the HUD. They don't receive clicks.</summary>
    void DrawStatus(DebugGui gui)
    {
        const float width = 330, lineHeight = 20;
        float top = 90;
        foreach (var display in Features.All<StatusDisplay>())
            if (display.IsOn)
                TryDraw(() => DrawLines(display.Show()));

        void DrawLines((string Text, bool IsGood) shown)
        {
            foreach (string line in shown.Text.Split('\n'))
            {
                gui.Bar(new(0, top, width, lineHeight), (shown.IsGood ? Good : Dark).Fade(.75f), line);
                top += lineHeight;
            }
        }
    }
}
