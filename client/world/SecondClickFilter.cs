using Corvane.Gui;

namespace Corvane.World;

/// <summary>Recognises the second click of a double click on the world if the first one has opened a panel or screen.</summary>
/// <remarks>The second click has no effect, unless the player drags with it. Without this rule, a double click on a field, for example, would open its
/// panel and close it at once. If the player goes on clicking quickly, the further clicks have no effect, either.</remarks>
sealed class SecondClickFilter
{
    /// <summary>The first click of the current series: its position on the screen, and the tool that was active then.</summary>
    (Vector2 Position, IWorldTool? Tool) _first;

    /// <summary>When the series of quick clicks ends, on the clock of <see cref="Pointers.Now"/>. Each click that is ignored extends it.</summary>
    double _seriesEnd;

    /// <summary>Begins a new series with a click anywhere, for example on a button that opens a panel.</summary>
    public void BeginSeries(Vector2 position, IWorldTool? tool)
    {
        _first = (position, tool);
        _seriesEnd = App.Pointers.Now + ClickTimes.Second;
    }

    /// <summary>Returns whether a press on the world is a second click. Otherwise, a new series begins with it.</summary>
    /// <param name="position">The position of the press on the screen.</param>
    /// <param name="tool">The active tool of the scene. If it is a panel's, the first click may have opened that panel.</param>
    public bool AddPress(Vector2 position, IWorldTool? tool)
    {
        bool isInSeries = App.Pointers.Now < _seriesEnd && App.Pointers.AreNear(position, _first.Position);
        bool hasOpenedPanel = tool is { Subject: not null } && tool != _first.Tool;
        if (isInSeries && (hasOpenedPanel || ScreenController.Instance.InTransition))
        {
            _seriesEnd = Math.Max(_seriesEnd, App.Pointers.Now + ClickTimes.Next);
            return true;
        }
        BeginSeries(position, tool);
        return false;
    }
}
