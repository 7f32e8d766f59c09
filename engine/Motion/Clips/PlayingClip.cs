namespace Engine;

/// <summary>A clip that a <see cref="ClipPlayer"/> is playing.</summary>
public sealed class PlayingClip
{
    readonly bool _loops;
    float _time;
    int _nextEvent;

    internal PlayingClip(Clip clip, float weight, bool loops)
    {
        Clip = clip;
        Weight = weight;
        _loops = loops;
    }

    public Clip Clip { get; }
    public float Weight { get; set; }

    /// <summary>The speed, where 1 is normal. With a negative speed, the clip plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The current time in the clip, in seconds. In a looping clip, times after the end wrap around to the start.</summary>
    public float Time
    {
        get => _time;
        set
        {
            _time = _loops && Clip.Seconds > 0 && value > Clip.Seconds ? value % Clip.Seconds : value;
            _nextEvent = 0;
            while (_nextEvent < Clip.EventCount && Clip.EventTime(_nextEvent) < _time)
                _nextEvent++;
        }
    }

    public bool Paused { get; set; }

    /// <summary>Called each time the clip reaches its end, even while the model isn't visible.</summary>
    public Action? Ended { get; set; }

    internal float Moment => Clip.Seconds > 0 ? _time / Clip.Seconds : 1;

    internal void Advance(float seconds, SceneObject on)
    {
        float end = Speed >= 0 ? Clip.Seconds : 0;
        if (Paused || Speed == 0 || Clip.Seconds <= 0 || !_loops && _time == end)
            return;
        _time += seconds * Speed;
        RaiseEvents(on);
        while (Speed > 0 ? _time >= end : _time <= end)
        {
            // Updated before Ended is called, because the callback may set another time.
            _time = _loops ? _time - MathF.Sign(Speed) * Clip.Seconds : end;
            _nextEvent = _loops ? 0 : _nextEvent;
            if (Ended is { } ended)
                Guard.Run(ended);
            if (!_loops || Paused)
                return;
            RaiseEvents(on);
        }
    }

    void RaiseEvents(SceneObject on)
    {
        while (Speed > 0 && _nextEvent < Clip.EventCount && Clip.EventTime(_nextEvent) <= _time)
            Clip.Raise(on, _nextEvent++, null);
    }
}
