namespace Corvane.World;

/// <summary>Moves objects along a path, one at a time: the first to the end, the next one back, and so on.</summary>
/// <remarks>If <see cref="cycleDelay"/> is 0, only the first object moves, in a loop. The others stay at the start.</remarks>
public sealed class DirectionalBezierAnimator : Component, IUpdate
{
    /// <summary>An object continues to the next point of the path when its squared distance from the current one is below this value.</summary>
    const float MINDist = .02f;

    Vector3[] _movePath = [];

    /// <summary>Whether the path is empty because the previous object has arrived and the next one has to wait.</summary>
    bool _isPaused;

    /// <summary>When the pause began.</summary>
    double _onPauseTime;

    /// <summary>1 if the current object moves towards the end of the path, -1 if it moves back to the start.</summary>
    int _cycleDirection = 1;

    /// <summary>The index of the next point of the path that the current object must reach.</summary>
    int _targetIndex = 1;

    /// <summary>The index of the current object.</summary>
    int _activeObjInd;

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
            TryContinue();
            return;
        }
        var position = movingObject[_activeObjInd].Position;
        if (Vector3.DistanceSquared(position, _movePath[_targetIndex]) < MINDist)
        {
            bool isAtEnd = _targetIndex == 0 || _targetIndex == _movePath.Length - 1;
            if (isAtEnd && cycleDelay > 0)
                HandOver();
            _targetIndex = (_targetIndex + _cycleDirection + _movePath.Length) % _movePath.Length;
        }
        // After a change, this is already the next object. It begins where the previous one has stopped.
        Move(movingObject[_activeObjInd], position);
    }

    void Move(SceneObject thing, Vector3 from)
    {
        thing.Position = LimitedStep.Towards(from, _movePath[_targetIndex], speed[_activeObjInd] * App.Clock.Delta);
        var offset = (thing.Position - from) with { Y = 0 };
        if (offset != default)
            thing.Rotation = LimitedStep.Towards(thing.Rotation, Rotation.Look(offset), rotationSpeed * App.Clock.Delta);
    }

    /// <summary>Hides the current object and turns the next one round at the end of the path. It appears after a pause.</summary>
    void HandOver()
    {
        movingObject[_activeObjInd].Active = false;
        _activeObjInd = (_activeObjInd + 1) % movingObject.Length;
        var next = movingObject[_activeObjInd];
        next.Rotation = Rotation.Look(_movePath[_targetIndex - _cycleDirection] - _movePath[_targetIndex]);
        _cycleDirection = -_cycleDirection;
        _isPaused = true;
        _onPauseTime = App.Clock.Now;
    }

    /// <summary>Shows the next object if the pause is over. It moves from the next frame on.</summary>
    void TryContinue()
    {
        if (App.Clock.Now - _onPauseTime <= cycleDelay)
            return;
        _isPaused = false;
        movingObject[_activeObjInd].Active = true;
    }
}
