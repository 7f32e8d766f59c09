namespace Corvane.Story;

/// <summary>The objects that the player can use during a tutorial. Each has a filter for its pointer events.</summary>
sealed class TutorialFilters
{
    /// <summary>Filters that stay for the whole tutorial come first.</summary>
    readonly List<GraphicsEventInterceptor> _filters = [];

    /// <summary>Lets the player use an object, either until the end of the tutorial (pinned) or until the end of the current step.</summary>
    public GraphicsEventInterceptor Add(SceneObject target, bool pinned)
    {
        var filter = new GraphicsEventInterceptor(target, pinned);
        _filters.Insert(pinned ? 0 : _filters.Count, filter);
        return filter;
    }

    /// <summary>Removes the filters of the current step, and those of the whole tutorial if it has ended.</summary>
    public void Clear(bool tutorialActive) => _filters.RemoveAll(filter => !filter.IsPinned || !tutorialActive);

    public GraphicsEventInterceptor? GetExact(SceneObject target) => _filters.Find(filter => filter.uiTarget == target);

    /// <summary>Returns whether the player can use an object: it has a filter, or belongs to an object with one.</summary>
    public bool Contains(SceneObject thing)
    {
        // A lambda for Exists would allocate memory in each frame.
        foreach (var filter in _filters)
            if (filter.Contains(thing))
                return true;
        return false;
    }

    /// <summary>Returns the filter for the events of an object, or null. It can be the filter of a part of the object, such as an item in a list.</summary>
    public GraphicsEventInterceptor? FindFor(SceneObject receiver) =>
        _filters.Find(filter => filter.Contains(receiver)) ?? _filters.Find(filter => filter.uiTarget.Alive()?.IsBelow(receiver) == true);
}
