namespace Corvane.World;

/// <summary>The distance of a sign from its usual position above its entity. <see cref="SignLayout"/> sets it, so that signs don't overlap.</summary>
sealed class SignPlace
{
    /// <summary>The time in which a sign glides most of the way to a new position, and in which it fades, in seconds.</summary>
    const float GlideTime = .12f, FadeTime = .15f;

    /// <summary>The distance now, and when the sign has stopped gliding.</summary>
    Vector2 _offset, _wantedOffset;

    /// <summary>Whether the sign was moved since it appeared. The first time, it moves and fades immediately.</summary>
    bool _isPlaced;

    /// <summary>Hides the sign while there is no space for it. It must belong to the sign's object.</summary>
    public CanvasGroup Group { get; } = new();

    /// <summary>Lets the sign glide to another distance from its usual position. It fades out if there is no space for it, either.</summary>
    public void MoveTo(Vector2 offset, bool hasSpace)
    {
        _wantedOffset = offset;
        if (!_isPlaced)
            _offset = offset;
        if (Group.TakesPointers != hasSpace)
        {
            Group.TakesPointers = hasSpace;
            Group.FadeTo(hasSpace ? 1 : 0, _isPlaced ? FadeTime : 0).InRealTime();
        }
        _isPlaced = true;
    }

    /// <summary>Returns the UI to its usual position, because it is hidden now or isn't a sign.</summary>
    public void Reset()
    {
        _isPlaced = false;
        MoveTo(default, hasSpace: true);
        _isPlaced = false;
    }

    /// <summary>Moves the sign a little further, and returns its current distance. Called in each frame.</summary>
    public Vector2 Glide()
    {
        bool isClose = Vector2.DistanceSquared(_offset, _wantedOffset) < .1f;
        _offset = isClose ? _wantedOffset : Vector2.Lerp(_wantedOffset, _offset, MathF.Exp(-App.Clock.RealDelta / GlideTime));
        return _offset;
    }
}
