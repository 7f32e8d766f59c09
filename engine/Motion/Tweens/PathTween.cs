namespace Engine;

/// <summary>Moves an object along a path in the world.</summary>
sealed class PathTween(SceneObject target, PathLine line, float seconds, PathOptions options, Ease pace)
    : PropertyTween<SceneObject, Vector3>(target, target, TweenedProperties.WorldPosition, line.Length > 0 ? seconds : 0)
{
    /// <summary>The distance to the point ahead towards which the object turns, as a share of the path.</summary>
    readonly float _lookAhead = options.LookAhead is { } ahead && line.Length > 0 ? Math.Min(ahead / line.Length, 1) : .01f;

    int _passed;
    Quaternion? _before;

    public override Vector3 Destination => Value;

    private protected override void Apply(float progress)
    {
        if (line.IsEmpty)
            return;
        float share = pace.At(progress);
        Value = line.At(share);
        if (options.Forward is { } forward)
            Turn(forward, share, progress);
        if (options.Passed is { } told)
            TellPassed(told, line.CountPassed(share));
    }

    void TellPassed(Action<int> told, int passed)
    {
        // The object has moved back, because the tween runs backwards or repeats. When it reaches the points again, the callback must be called again.
        if (passed < _passed)
            _passed = passed;
        while (_passed < passed)
            told(line.PointIndex(_passed++));
    }

    void Turn(Vector3 forward, float share, float progress)
    {
        var before = _before ??= OwnerObject.WorldRotation;
        float from = Math.Min(share, 1 - _lookAhead);
        var direction = line.At(from + _lookAhead) - line.At(from);
        if (options.Upright)
            direction.Y = 0;
        if (direction.LengthSquared() <= 1e-10f)
            return;
        var along = Rotation.Look(direction) * Quaternion.Inverse(Rotation.Look(forward));
        OwnerObject.WorldRotation = progress < options.TurnShare ? Quaternion.Slerp(before, along, Ease.InOutSine.At(progress / options.TurnShare)) : along;
    }
}
