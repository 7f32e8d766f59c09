namespace Corvane.World;

/// <summary>Moves objects along a path, one at a time: the first to the end, the next one back after a pause, and so on.</summary>
/// <remarks>If <see cref="cycleDelay"/> is 0, the first object moves around a closed path, and the others stay at its start.</remarks>
public sealed class DirectionalBezierAnimator : Component, IUpdate
{
    /// <summary>The squared distance, in world units, at which an object has reached a point of the path.</summary>
    const float MINDist = .02f;

    Vector3[] _movePath = [];

    /// <summary>The index of the point of the path to which the current object moves.</summary>
    int _targetIndex = 1;

    /// <summary>1 if the current object moves towards the end of the path, -1 if it moves back to the start.</summary>
    int _cycleDirection = 1;

    int _activeObjInd;

    /// <summary>The time at which the pause between two objects began. Null while an object is moving.</summary>
    double? _pausedSince;

    /// <summary>The corners of the path, relative to this object. Each has three entries: control point, corner, control point.</summary>
    public Vector3[] points { get; init; } = [];

    /// <summary>The speed of each object in <see cref="movingObject"/>, in world units per second.</summary>
    public required float[] speed { get; init; }

    /// <summary>How fast an object turns, in degrees per second.</summary>
    public float rotationSpeed { get; init; } = 10;

    /// <summary>The objects to move, which must be children of this one. Their fronts must face their z direction.</summary>
    public required SceneObject[] movingObject { get; init; }

    /// <summary>The coarseness of the path. Larger values give fewer points.</summary>
    public float step { get; init; } = .05f;

    /// <summary>The pause between two objects, in seconds, during which the path is empty. If there is none, the path is closed.</summary>
    public float cycleDelay { get; init; }

    bool IsLoop => cycleDelay == 0;

    SceneObject Current => movingObject[_activeObjInd];

    protected override void OnCreate()
    {
        _movePath = [.. MeshBuilder.GetCurvePoints(points, step, IsLoop)];
        for (int i = 0; i < movingObject.Length; i++)
        {
            movingObject[i].Position = _movePath[0];
            movingObject[i].Active = i == 0 || IsLoop;
        }
        movingObject[0].Rotation = Rotation.Look(_movePath[1] - _movePath[0]);
    }

    void IUpdate.Update()
    {
        if (_pausedSince is { } start)
        {
            // The next object is already at its end of the path, but hidden.
            bool isOver = App.Clock.Now - start > cycleDelay;
            Current.Active = isOver;
            _pausedSince = isOver ? null : start;
            return;
        }
        bool hasReachedTarget = Vector3.DistanceSquared(Current.Position, _movePath[_targetIndex]) < MINDist;
        bool isTargetTheEnd = !IsLoop && (_targetIndex == 0 || _targetIndex == _movePath.Length - 1);
        if (hasReachedTarget && isTargetTheEnd)
            HandOver();
        else if (hasReachedTarget)
            // After the last point of a closed path, its first one follows. Objects never move backwards there.
            _targetIndex = (_targetIndex + _cycleDirection) % _movePath.Length;
        Move();
    }

    /// <summary>Hides the current object at its end of the path. The next one starts there for the way back, but appears only after the pause.</summary>
    void HandOver()
    {
        var arrived = Current;
        var end = _movePath[_targetIndex];
        _cycleDirection = -_cycleDirection;
        _targetIndex += _cycleDirection;
        _activeObjInd = (_activeObjInd + 1) % movingObject.Length;
        arrived.Active = false;
        Current.Position = arrived.Position;
        Current.Rotation = Rotation.Look(_movePath[_targetIndex] - end);
        _pausedSince = App.Clock.Now;
    }

    void Move()
    {
        var from = Current.Position;
        Current.Position = LimitedStep.Towards(from, _movePath[_targetIndex], speed[_activeObjInd] * App.Clock.Delta);
        var offset = (Current.Position - from) with { Y = 0 };
        if (offset != default)
            Current.Rotation = LimitedStep.Towards(Current.Rotation, Rotation.Look(offset), rotationSpeed * App.Clock.Delta);
    }
}
