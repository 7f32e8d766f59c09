namespace Engine;

/// <summary>A queue of callbacks, sorted by their due times. Callbacks for the same time are returned in the order in which they were added.</summary>
sealed class TimedWaits
{
    readonly record struct Due(double At, long Order) : IComparable<Due>
    {
        public int CompareTo(Due other) => At != other.At ? At.CompareTo(other.At) : Order.CompareTo(other.Order);
    }

    readonly PriorityQueue<Action, Due> _queue = new();
    long _added;

    public void Add(double at, Action then) => _queue.Enqueue(then, new(at, _added++));

    /// <summary>Removes and returns the next callback that is due, or returns null if there is none.</summary>
    public Action? Next(double now) => _queue.TryPeek(out _, out var due) && due.At <= now ? _queue.Dequeue() : null;
}
