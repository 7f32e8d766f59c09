namespace Corvane.World;

/// <summary>Moves objects along a closed curve without end, each from its own starting point.</summary>
public sealed class BezierAnimator : Component, IBezierEditor, IUpdate
{
    /// <summary>The squared distance, in world units, at which an object has reached a point of the path and continues to the next one.</summary>
    const float MIN_DISTANCE = .1f;

    Vector3[] _movePath = [];
    int[] _targetIndexes = [];

    /// <summary>The corners of the path, relative to this object. Each has three entries: control point, corner, control point.</summary>
    public Vector3[] points { get; set; } = [];

    /// <summary>The speed in world units per second.</summary>
    public float speed { get; init; } = 1;

    /// <summary>How fast the objects turn, in degrees per second.</summary>
    public float rotationSpeed { get; init; } = 10;

    /// <summary>The objects to move. Their fronts must face their z direction.</summary>
    public required SceneObject[] animationObjects { get; init; }

    /// <summary>The starting point of each object in <see cref="animationObjects"/>: 0 is the first point of the path, 0.5 the middle one.</summary>
    public required float[] offsets { get; init; }

    /// <summary>The coarseness of the path. Larger values give fewer points.</summary>
    public float step { get; init; } = .05f;

    Vector3[] IBezierEditor.Points { get => points; set => points = value; }
    bool IBezierEditor.IsLoop => true;

    protected override void OnCreate()
    {
        _movePath = [.. MeshBuilder.GetCurvePoints(points, step, isLoop: true)];
        _targetIndexes = new int[animationObjects.Length];
        for (int i = 0; i < animationObjects.Length; i++)
        {
            int index = (int)(offsets[i] * _movePath.Length) % _movePath.Length;
            animationObjects[i].Position = _movePath[index];
            _targetIndexes[i] = (index + 1) % _movePath.Length;
            animationObjects[i].Rotation = Rotation.Look(_movePath[_targetIndexes[i]] - _movePath[index]);
        }
    }

    void IUpdate.Update()
    {
        float time = App.Clock.Delta;
        for (int i = 0; i < animationObjects.Length; i++)
        {
            var thing = animationObjects[i];
            var before = thing.Position;
            if (Vector3.DistanceSquared(before, _movePath[_targetIndexes[i]]) < MIN_DISTANCE)
                _targetIndexes[i] = (_targetIndexes[i] + 1) % _movePath.Length;
            thing.Position = LimitedStep.Towards(before, _movePath[_targetIndexes[i]], speed * time);
            if (thing.Position != before)
                thing.Rotation = LimitedStep.Towards(thing.Rotation, Rotation.Look(thing.Position - before), rotationSpeed * time);
        }
    }
}
