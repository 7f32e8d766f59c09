using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Services;

/// <summary>Finds the components of the game that have a panel in the developers' console.</summary>
sealed class DebugWidgetList
{
    const double SecondsBetweenSearches = 2;

    IDebugWidget[] _found = [];
    double _nextSearch;

    /// <summary>Returns the components whose panels are visible: first tutorials, then screens, then all others.</summary>
    public IEnumerable<IDebugWidget> GetEnabled()
    {
        if (_nextSearch < App.Clock.Now)
        {
            _nextSearch = App.Clock.Now + SecondsBetweenSearches;
            var enabled = App.Scenes.Loaded.SelectMany(scene => scene.All<IDebugWidget>().ToArray()).Where(widget => widget.DebugEnabled);
            _found = [.. enabled.OrderBy(widget => widget switch { TutorialBehaviour => 0, UIScreen => 1, _ => 2 })];
        }
        // A component may have been destroyed or disabled since the last search.
        return _found.Where(widget => widget is not Component { IsDestroyed: true } && widget.DebugEnabled);
    }
}
