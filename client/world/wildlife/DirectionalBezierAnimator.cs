namespace Corvane.World;

/// <summary>Moves objects along a path, one at a time: the first to the end, the next one back, and so on.</summary>
/// <remarks>If <see cref="cycleDelay"/> is 0, only the first object moves, in a loop.</remarks>
public sealed class DirectionalBezierAnimator : Component, IUpdate
{
    /// <summary>An object continues to the next point of the path when its squared distance from the current one is below this value.</summary>
    const float MINDist = .02f;

    Vector3[] _movePath = [];
    bool _isPaused;
    double _onPauseTime;
    int _cycleDirection = 1, _targetIndex = 1, _activeObjInd;

    public Vector3[] points { get; init; } = [];

    /// <summary>The speed of each object, in world units per second.</summary>
    public required float[] speed { get; init; }

    /// <summary>How fast an object turns, in degrees per second.</summary>
    public float rotationSpeed { get; init; } = 10;

    /// <summary>The objects to move. Their fronts must face their z direction.</summary>
    public required SceneObject[] movingObject { get; init; }

    /// <summary>The coarseness of the path. Larger values give fewer points.</summary>
    public float step { get; init; } = .05f;

    /// <summary>The pause between two objects, in seconds, during which the path is empty.</summary>
    public float cycleDelay { get; init; }

    protected override void OnCreate()
    {
        _movePath = [.. MeshBuilder.GetCurvePoints(points, step, isLoop: cycleDelay == 0)];
        for (int i = 0; i < movingObject.Length; i++)
        {
            movingObject[i].Position = _movePath[0];
            movingObject[i].Active = i == 0 || cycleDelay == 0;
        }
        movingObject[0].Rotation = Rotation.Look(_movePath[1] - _movePath[0]);
    }

    void IUpdate.Update()
    {
        if (_isPaused)
        {
            if (App.Clock.Now - _onPauseTime <= cycleDelay)
                return;
            _isPaused = false;
            movingObject[_activeObjInd].Active = true;
            return;
        }
        var position = movingObject[_activeObjInd].Position;
        if (Vector3.DistanceSquared(position, _movePath[_targetIndex]) < MINDist)
        {
            if (cycleDelay > 0 && (_targetIndex == 0 || _targetIndex == _movePath.Length - 1))
                HandOver(position);
            _targetIndex = (_targetIndex + _cycleDirection + _movePath.Length) % _movePath.Length;
        }
        var thing = movingObject[_activeObjInd];
        thing.Position = LimitedStep.Towards(position, _movePath[_targetIndex], speed[_activeObjInd] * App.Clock.Delta);
        var offset = (thing.Position - position) with { Y = 0 };
        if (offset != default)
            thing.Rotation = LimitedStep.Towards(thing.Rotation, Rotation.Look(offset), rotationSpeed * App.Clock.Delta);
    }

    void HandOver(Vector3 position)
    {
        movingObject[_activeObjInd].Active = false;
        _activeObjInd = (_activeObjInd + 1) % movingObject.Length;
        var next = movingObject[_activeObjInd];
        next.Position = _movePath[_targetIndex];
        next.Rotation = Rotation.Look(_movePath[_targetIndex - _cycleDirection] - _movePath[_targetIndex]);
        (_onPauseTime, _isPaused) = (App.Clock.Now, true);
        _cycleDirection = -_cycleDirection;
    }
}
