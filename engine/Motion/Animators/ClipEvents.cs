namespace Engine;

/// <summary>Raises the events of an animator's current clip, in order and each of them once.</summary>
sealed class ClipEvents
{
    /// <summary>The index of the next event.</summary>
    int _next;

    /// <summary>The clip, or null if the current state has none. A replaced clip continues with the event at the same index.</summary>
    public Clip? Clip { get; set; }

    /// <summary>The position in the clip at which the next event is due, in seconds. Infinite if there are no more events.</summary>
    public double Due => _next < Clip?.EventCount ? Clip.EventTime(_next) : double.PositiveInfinity;

    /// <summary>Begins again with the first event, for the next loop.</summary>
    public void Restart() => _next = 0;

    /// <summary>Continues with the first event at or after a position. Earlier ones are skipped.</summary>
    public void GoTo(double position)
    {
        _next = 0;
        while (Due < position)
            _next++;
    }

    /// <summary>Raises the next event. Its listener may switch the animator to another state.</summary>
    /// <param name="target">The animated object.</param>
    /// <param name="listener">Called with the name of the event if the clip is one of a model.</param>
    public void RaiseNext(SceneObject target, Action<string>? listener) => Clip!.Raise(target, _next++, listener);
}
