namespace Engine;

/// <summary>Knows the position in a clip at any moment, without being updated in each frame.</summary>
sealed class ClipClock
{
    /// <summary>The position at one moment, and the clock time of that moment, both in seconds. The current position follows from them.</summary>
    double _position, _since;

    /// <summary>Whether the position moves with the clock.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The time of the clock that moves the position, in seconds.</summary>
    public double Now => InRealTime ? App.Clock.SteadyNow : App.Clock.ScaledNow;

    /// <summary>The position in the clip, in seconds. It can be beyond the end of the clip.</summary>
    public double Position
    {
        get => IsRunning ? _position + (Now - _since) * Rate : _position;
        set => SetFrom(IsRunning ? Now : _since, value);
    }

    /// <summary>How many seconds of the clip pass in one second of the clock.</summary>
    public double Rate
    {
        get;
        set
        {
            double position = Position;
            field = value;
            Position = position;
        }
    }

    /// <summary>Whether the clock ignores <see cref="Clock.Scale"/>.</summary>
    public bool InRealTime
    {
        get;
        set
        {
            double position = Position;
            field = value;
            Position = position;
        }
    }

    /// <summary>Returns the clock time at which the running clip reaches a position, in seconds. Infinite if the clip doesn't move.</summary>
    public double TimeAt(double position) => Rate > 0 ? _since + (position - _position) / Rate : double.PositiveInfinity;

    public void Start()
    {
        IsRunning = true;
        _since = Now;
    }

    /// <summary>Stops the clock at the position of the previous frame, which was the last one in which the clip could run.</summary>
    public void Stop()
    {
        _position = Position - (InRealTime ? App.Clock.SteadyDelta : App.Clock.Delta) * Rate;
        IsRunning = false;
    }

    /// <summary>Sets the position that the clip had at a moment.</summary>
    /// <param name="moment">The clock time, which can be earlier than <see cref="Now"/>.</param>
    /// <param name="position">The position at that time, in seconds.</param>
    public void SetFrom(double moment, double position)
    {
        _position = position;
        _since = moment;
    }
}
