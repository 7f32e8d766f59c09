namespace Corvane.World;

/// <summary>How far a sign is away from its usual position above its entity. <see cref="SignCrowd"/> moves it aside if other signs need the space.</summary>
sealed class SignPlace
{
    /// <summary>The time in which a sign glides most of the way to a new position, and in which it fades, in seconds.</summary>
    const float GlideTime = .12f, FadeTime = .15f;

    /// <summary>The sign's offset from its usual position now, and when it has stopped gliding, in UI units.</summary>
    Vector2 _offset, _wantedOffset;

    bool _hasSpace = true;

    /// <summary>Whether the sign is about to appear. Then its first move and fade happen immediately.</summary>
    bool _isNew = true;

    /// <summary>Hides the sign while there is no space for it. The sign's object must contain this group.</summary>
    public CanvasGroup Group { get; } = new();

    /// <summary>Lets the sign glide to another offset, and fades it out if there isn't enough space for it.</summary>
    public void MoveTo(Vector2 offset, bool hasSpace)
    {
        Change(offset, hasSpace, isImmediate: _isNew);
        _isNew = false;
    }

    /// <summary>Returns the sign to its usual position at once. Called in each frame in which it is hidden. UI that isn't a sign always stays there.</summary>
    public void Reset()
    {
        Change(default, hasSpace: true, isImmediate: true);
        _isNew = true;
    }

    /// <summary>Moves the sign a little further, and returns its current offset. Called in each frame.</summary>
    public Vector2 Glide()
    {
        // Each frame covers a share of the remaining distance. The last third of a unit is skipped, because the sign would never quite arrive.
        bool isClose = Vector2.DistanceSquared(_offset, _wantedOffset) < .1f;
        _offset = isClose ? _wantedOffset : Vector2.Lerp(_wantedOffset, _offset, MathF.Exp(-App.Clock.RealDelta / GlideTime));
        return _offset;
    }

    void Change(Vector2 offset, bool hasSpace, bool isImmediate)
    {
        _wantedOffset = offset;
        if (isImmediate)
            _offset = offset;
        if (hasSpace == _hasSpace)
            return;
        _hasSpace = hasSpace;
        Group.TakesPointers = hasSpace;
        Group.FadeTo(hasSpace ? 1 : 0, isImmediate ? 0 : FadeTime).InRealTime();
    }
}
