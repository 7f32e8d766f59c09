namespace Corvane;

/// <summary>One run of an animation state. All clips of the state play at the same time, and the state ends together with the longest one.</summary>
/// <remarks>The speed and pauses of the clips don't change the duration of the state, so code that waits for its end never waits longer.</remarks>
sealed class StatePlayback(ClipPlayer player, FBXState state, float startTime, float speed)
{
    readonly PlayingClip[] _clips =
        [.. state.IterateClips.Select(clip => player.Add(clip, loops: clip is not ModelClip { Loops: false }, time: startTime, speed: speed))];

    /// <summary>The duration of the longest clip, in seconds.</summary>
    readonly float _length = state.IterateClips.Max(clip => clip.Seconds);

    /// <summary>Completes when the state ends or is interrupted. Null if nobody is waiting.</summary>
    CallbackAwaitable? _end;

    /// <summary>Called each time the state ends.</summary>
    public Action? FinishCallback { get; init; }

    /// <summary>The current point in the state, in seconds.</summary>
    public double Time { get; private set; } = startTime;

    /// <summary>Whether the model was hidden since the state began. Its clips then only keep the pose.</summary>
    public bool IsInterrupted { get; private set; }

    public IAwaitable WaitForEnd() => _end ??= new();

    /// <summary>Returns what must be called back at the end of the state, and forgets it, because a callback may immediately wait for the next end.</summary>
    public CallbackAwaitable? TakeEnd() => Utils.Take(ref _end);

    /// <summary>Adds the duration of a frame to the state's time. If the state has ended, notifies callers and begins again.</summary>
    public void Advance(float seconds)
    {
        Time += seconds;
        if (Time <= _length)
            return;
        // If the frame was even longer than the state, the next frame ends the state again.
        Time -= _length;
        var ended = TakeEnd();
        if (FinishCallback is { } callback)
            Guard.Run(callback, player);
        ended?.Callback();
    }

    /// <summary>Ends the state early, because the model is hidden.</summary>
    public void Interrupt()
    {
        IsInterrupted = true;
        TakeEnd()?.Callback();
    }

    /// <summary>Moves all clips to a time, in seconds, and pauses or continues them there.</summary>
    public void MoveTo(double time, bool paused)
    {
        foreach (var clip in _clips)
        {
            clip.Time = (float)time;
            clip.Paused = paused;
        }
    }

    public void SetWeight(float weight)
    {
        foreach (var clip in _clips)
            clip.Weight = weight;
    }

    /// <summary>Stops the clips. If no others are playing, the model keeps its pose.</summary>
    public void Remove() => player.Remove(_clips);
}
