namespace Corvane.Games;

// Moves the plane along the track, and to another lane when the player steers. The positions are those of the RaceCourse.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The normal speed of the plane, in UI units per second.</summary>
    /// <remarks>Changing it, the time of a lane change, the distance between rows or the collision radii can make tracks impossible to complete.</remarks>
    public const float Speed = 360;

    /// <summary>How long the plane takes to change lanes, in seconds.</summary>
    const float changeLineTime = .25f;

    /// <summary>The index of the lane on which the plane flies, or to which it is changing.</summary>
    int _currentLineIndex = 1;

    /// <summary>The time since the last lane change began, in seconds, and the plane's height at that moment. The race starts without a change.</summary>
    float _lastChangeLineTime = changeLineTime, _changeStart;

    /// <summary>The current speed of the plane, as a factor. 1 is the normal speed. The track becomes faster or slower, and the plane adapts.</summary>
    public float SpeedGain { get; private set; } = 1;

    /// <summary>Steers the plane to another lane. On the outermost lane, it stays there, but this counts as a change, too.</summary>
    /// <param name="stepDelta">The number of lanes: -1 is one lane up, 1 is one lane down.</param>
    /// <param name="forceChange">Whether to change lanes even if the previous change isn't finished.</param>
    /// <returns>False if the previous change isn't finished.</returns>
    public bool ChangeLine(int stepDelta, bool forceChange = false)
    {
        if (_lastChangeLineTime < changeLineTime && !forceChange)
            return false;
        FlyToLane(Math.Clamp(_currentLineIndex + stepDelta, 0, _lines.Length - 1));
        IsChangeLine = true; // The steering tutorial waits for this.
        Sounds.Maneuver.Play();
        return true;
    }

    /// <summary>Starts the plane's flight from its current height to a lane. <see cref="MovePlane"/> continues it.</summary>
    void FlyToLane(int index)
    {
        _currentLineIndex = index;
        _lastChangeLineTime = 0;
        _changeStart = Plane.CoursePosition.Y;
    }

    /// <summary>Moves the plane forwards, and sideways while it changes lanes. The camera follows it.</summary>
    void MovePlane(float seconds)
    {
        const float changeSpeedSense = 7.5f, catchUpSpeed = Speed / 2;
        SpeedGain = float.Lerp(SpeedGain, LevelFetcher.Speed, MathF.Min(1, seconds * changeSpeedSense));
        _lastChangeLineTime += seconds;
        float change = Ease.OutQuad.At(MathF.Min(1, _lastChangeLineTime / changeLineTime));
        float x = Plane.CoursePosition.X + seconds * SpeedGain * Speed;
        float y = float.Lerp(_changeStart, _lines[_currentLineIndex].StartPositionY, change);
        // A crash throws the plane back, but not the camera. The plane then catches up gradually, so that the picture doesn't jump.
        // Meanwhile, the camera only moves forwards if the plane is faster than catchUpSpeed.
        float lag = Course.ScrollPosition - Plane.CoursePosition.X;
        Plane.MoveTo(new(x, y), seconds);
        Course.ScrollPosition = x + MathF.Max(0, lag - seconds * catchUpSpeed);
    }
}
