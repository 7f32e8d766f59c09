namespace Engine;

/// <summary>A clip on a <see cref="ClipPlayer"/>.</summary>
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

    /// <summary>Negative plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>In seconds. In a clip that loops, what lies beyond its end counts from its start again.</summary>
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

    /// <summary>Called at each end of the clip, also while nothing is seen of it.</summary>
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
            // A callback below may stop the clip or set its time; then the loop sees that.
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
