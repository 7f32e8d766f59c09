namespace Corvane.World;

/// <summary>Moves objects along a path, one at a time: the first to the end, the next one back, and so on.</summary>
/// <remarks>If <see cref="cycleDelay"/> is 0, the first object moves around a closed path, and the others stay at its start.</remarks>
public sealed class DirectionalBezierAnimator : Component, IUpdate
{
    /// <summary>An object continues to the next point of the path when its squared distance from the current one is below this value.</summary>
    const float MINDist = .02f;

    Vector3[] _movePath = [];

    /// <summary>When the last object arrived, while the next one is still waiting and the path is empty. Otherwise null.</summary>
    double? _pausedSince;

    /// <summary>1 if the current object moves towards the end of the path, -1 if it moves back to the start.</summary>
    int _cycleDirection = 1;

    /// <summary>The index of the next point of the path that the current object must reach.</summary>
    int _targetIndex = 1;

    /// <summary>The index of the current object in <see cref="movingObject"/> and <see cref="speed"/>.</summary>
    int _activeObjInd;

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

    /// <summary>The pause between two objects, in seconds, during which the path is empty.</summary>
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
        if (_pausedSince is { } since)
        {
            if (App.Clock.Now - since > cycleDelay)
            {
                _pausedSince = null;
                Current.Active = true;
            }
            return;
        }
        if (Vector3.DistanceSquared(Current.Position, _movePath[_targetIndex]) < MINDist)
        {
            bool isAtEnd = _targetIndex == 0 || _targetIndex == _movePath.Length - 1;
            if (isAtEnd && !IsLoop)
                HandOver();
            // After the last point of a loop, its first one follows.
            _targetIndex = (_targetIndex + _cycleDirection + _movePath.Length) % _movePath.Length;
        }
        Move();
    }

    /// <summary>Hides the current object at the end of the path, and puts the next one there for the way back. It appears after the pause.</summary>
    void HandOver()
    {
        var arrived = Current;
        arrived.Active = false;
        _activeObjInd = (_activeObjInd + 1) % movingObject.Length;
        Current.Position = arrived.Position;
        Current.Rotation = Rotation.Look(_movePath[_targetIndex - _cycleDirection] - _movePath[_targetIndex]);
        _cycleDirection = -_cycleDirection;
        _pausedSince = App.Clock.Now;
    }

    /// <summary>Moves the current object towards its target, and turns it in this direction.</summary>
    /// <remarks>Directly after <see cref="HandOver"/>, this is the next object's first step, although it is still hidden.</remarks>
    void Move()
    {
        var from = Current.Position;
        Current.Position = LimitedStep.Towards(from, _movePath[_targetIndex], speed[_activeObjInd] * App.Clock.Delta);
        var offset = (Current.Position - from) with { Y = 0 };
        if (offset != default)
            Current.Rotation = LimitedStep.Towards(Current.Rotation, Rotation.Look(offset), rotationSpeed * App.Clock.Delta);
    }
}
