using Corvane.Gui;

namespace Corvane.World;

/// <summary>Recognises the second click of a double click on the world if the first one has opened a panel or screen.</summary>
/// <remarks>Such a press may only begin a drag. Otherwise, a double click on a field, for example, would at once close the panel that it has opened.</remarks>
sealed class SecondClickFilter
{
    /// <summary>The last press on the world or click on any other object: its position on the screen, its time, and the tool that was active.</summary>
    (Vector2 Place, double Time, IWorldTool? Tool) _last = (default, double.NegativeInfinity, null);

    /// <summary>Until then, a click at the same position counts as a second one, too. So each further click of a quick series extends this time.</summary>
    double _ignoresClicksUntil;

    /// <summary>Remembers a press, so that a quick one after it can be compared with it.</summary>
    public void Note(Vector2 position, IWorldTool? tool) => _last = (position, App.Pointers.Now, tool);

    /// <summary>Returns whether a press on the world is a second click. Otherwise, notes it as a new one.</summary>
    /// <param name="point">The position of the press on the screen.</param>
    /// <param name="tool">The active tool of the scene. If it is a panel's, the previous click may have opened that panel.</param>
    public bool Contains(Vector2 point, IWorldTool? tool)
    {
        bool isQuick = App.Pointers.IsSecondClick(_last.Time) || App.Pointers.Now < _ignoresClicksUntil;
        bool hasOpenedPanel = tool is { Subject: not null } && tool != _last.Tool;
        bool isSecond = isQuick && App.Pointers.AreNear(point, _last.Place) && (hasOpenedPanel || ScreenController.Instance.InTransition);
        if (isSecond)
            _ignoresClicksUntil = App.Pointers.Now + ClickTimes.Next;
        else
            Note(point, tool);
        return isSecond;
    }
}
