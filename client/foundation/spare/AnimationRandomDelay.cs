namespace Corvane;

/// <summary>Plays a clip on its object repeatedly, with random pauses.</summary>
public sealed class AnimationRandomDelay : Component
{
    PlayingClip? _playing;
    Timer? _delay;

    public required Clip targetAnimation { get; init; }

    /// <summary>The minimum pause in seconds of game time.</summary>
    public int minSeconds { get; init; }

    /// <summary>The upper limit of the pause in seconds. The pause is always shorter.</summary>
    public int maxSeconds { get; init; }

    public void ScheduleNextAnimation() => Timer.SetTimeout(ref _delay, Play, Timestamp.Now + new Duration(Random.Shared.Next(minSeconds, maxSeconds)));

    public void Play()
    {
        if (_playing == null)
        {
            _playing = Object.GetOrAdd<ClipPlayer>().Add(targetAnimation, loops: false);
            _playing.Ended = ScheduleNextAnimation;
        }
        _playing.Time = 0;
    }

    protected override void OnEnable() => ScheduleNextAnimation();

    protected override void OnDisable() => _delay?.Stop();
}
