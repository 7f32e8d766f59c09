namespace Engine;

/// <summary>The running components that do something every frame, in the order in which they were enabled.</summary>
/// <remarks>Nobody is taken out: the next pass drops those that were disabled meanwhile.</remarks>
sealed class UpdateList<T>(Action<T> step) where T : class
{
    readonly record struct Entry(Component Component, T Step, int Run);

    readonly List<Entry> _entries = [];

    public void Add(Component component)
    {
        if (component is T part)
            _entries.Add(new(component, part, component.Runs));
    }

    public void Step()
    {
        int kept = 0;
        // Those enabled by a step wait for the next frame: they have not started yet.
        int count = _entries.Count;
        for (int i = 0; i < count; i++)
        {
            var entry = _entries[i];
            if (!IsCurrent(entry))
                continue;
            try
            {
                step(entry.Step);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, entry.Component);
            }
            if (IsCurrent(entry))
                _entries[kept++] = entry;
        }
        _entries.RemoveRange(kept, count - kept);
    }

    /// <summary>False for one that was disabled, also when it was enabled again: then it has a second entry.</summary>
    static bool IsCurrent(in Entry entry) => entry.Component.IsRunning && entry.Component.Runs == entry.Run;
}
