namespace Engine;

/// <summary>The running components that must do something in every frame, in the order in which they were enabled.</summary>
/// <remarks>Components that were disabled stay in the list until the next <see cref="Step"/>.</remarks>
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
        // Components that are enabled during this loop are added only in the next frame, after their OnStart.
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

    /// <summary>Returns whether an entry is still valid. If a component was disabled and enabled again, only its new entry is valid.</summary>
    static bool IsCurrent(in Entry entry) => entry.Component.IsRunning && entry.Component.Runs == entry.Run;
}
