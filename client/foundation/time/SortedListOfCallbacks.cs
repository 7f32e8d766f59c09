namespace Corvane;

/// <summary>Callbacks, sorted by the time at which they are due. The earliest are at the end, where they can be removed quickly.</summary>
public sealed class SortedListOfCallbacks<T> where T : IComparable<T>
{
    readonly List<(T time, Action action)> _schedule = [];

    /// <summary>Schedules a callback. It runs once, in the first update after <paramref name="time"/>.</summary>
    /// <remarks>Of several callbacks with the same time, the one that was added last runs first.</remarks>
    public void Schedule(Action action, T time)
    {
        int low = 0, high = _schedule.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (_schedule[middle].time.CompareTo(time) >= 0)
                low = middle + 1;
            else
                high = middle;
        }
        _schedule.Insert(low, (time, action));
    }

    /// <summary>Removes a callback. If it is scheduled for several times, only the last of these times is removed.</summary>
    public void Unschedule(Action action)
    {
        for (int i = 0; i < _schedule.Count; i++)
            if (_schedule[i].action == action)
            {
                _schedule.RemoveAt(i);
                return;
            }
    }

    /// <summary>Moves all due callbacks from this list to another one.</summary>
    public void FillCurrentActions(List<Action> actions, T now)
    {
        for (int last = _schedule.Count - 1; last >= 0 && _schedule[last].time.CompareTo(now) < 0; last--)
        {
            actions.Add(_schedule[last].action);
            _schedule.RemoveAt(last);
        }
    }

    public void Clear() => _schedule.Clear();
}
