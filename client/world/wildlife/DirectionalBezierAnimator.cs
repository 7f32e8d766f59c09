namespace Corvane.World;

/// <summary>Lets things take turns on a way: each goes to its end and vanishes, and after a while the next one comes back. Without a pause the first one goes round for ever.</summary>
public sealed class DirectionalBezierAnimator : Component, IUpdate
{
    /// <summary>Squared: so near a point of the way, the next one counts.</summary>
    const float MINDist = .02f;

    Vector3[] _movePath = [];
    bool _isPaused;
    double _onPauseTime;
    int _cycleDirection = 1, _targetIndex = 1, _activeObjInd;

    public Vector3[] points { get; init; } = [];

    /// <summary>How fast each thing moves, in units a second.</summary>
    public required float[] speed { get; init; }

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed { get; init; } = 10;

    /// <summary>Their fronts look along their z.</summary>
    public required SceneObject[] movingObject { get; init; }

    /// <summary>Coarser for larger steps.</summary>
    public float step { get; init; } = .05f;

    /// <summary>Seconds without anybody on the way.</summary>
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
        var place = movingObject[_activeObjInd].Position;
        if (Vector3.DistanceSquared(place, _movePath[_targetIndex]) < MINDist)
        {
            if (cycleDelay > 0 && (_targetIndex == 0 || _targetIndex == _movePath.Length - 1))
                HandOver(place);
            _targetIndex = (_targetIndex + _cycleDirection + _movePath.Length) % _movePath.Length;
        }
        var thing = movingObject[_activeObjInd];
        thing.Position = Turning.Towards(place, _movePath[_targetIndex], speed[_activeObjInd] * App.Clock.Delta);
        var way = (thing.Position - place) with { Y = 0 };
        if (way != default)
            thing.Rotation = Turning.Towards(thing.Rotation, Rotation.Look(way), rotationSpeed * App.Clock.Delta);
    }

    void HandOver(Vector3 place)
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
