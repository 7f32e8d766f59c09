namespace Corvane.World;

/// <summary>Makes butterflies fly between given points without pauses.</summary>
public sealed class ButterfliesFlyAnimation : Component, IUpdate
{
    const float Arrived = .01f;

    /// <summary>The upward direction of a flying butterfly, which leans towards the camera.</summary>
    static readonly Vector3 Lean = new(0, .4f, -.3f);

    readonly List<Butterfly> _butterflies = [];
    PathNetwork? _paths;

    /// <summary>Functions that create butterflies, one for each kind. The front of a butterfly must face its z direction.</summary>
    public required Func<SceneObject>[] butterflyPrefabs { get; init; }

    public int count { get; init; }

    /// <summary>How fast a butterfly turns, in degrees per second.</summary>
    public float rotationSpeed { get; init; } = 140;

    /// <summary>The speed in world units per second.</summary>
    public float speed { get; init; } = .8f;

    /// <inheritdoc cref="RabbitJumpAnimation.points"/>
    public required Vector3[] points { get; init; }

    /// <inheritdoc cref="RabbitJumpAnimation.pairs"/>
    public required Vector2Int[] pairs { get; init; }

    protected override void OnCreate()
    {
        _paths = new(points, pairs);
        int first = System.Random.Shared.Next(1, 100);
        for (int i = 0; i < count; i++)
        {
            var butterfly = new Butterfly(Object.AddChild(butterflyPrefabs[(first + i) % butterflyPrefabs.Length]()), (first + i) % points.Length);
            butterfly.Object.Position = points[butterfly.Point];
            _paths.Enter(butterfly.Point);
            ChooseTarget(butterfly);
            _butterflies.Add(butterfly);
        }
    }

    void IUpdate.Update()
    {
        float time = App.Clock.Delta;
        foreach (var butterfly in _butterflies)
        {
            if (Vector3.Distance(butterfly.Object.Position, butterfly.Target) < Arrived)
                ChooseTarget(butterfly);
            var offset = butterfly.Target - butterfly.Object.Position;
            butterfly.Object.Rotation = LimitedStep.Towards(butterfly.Object.Rotation, Rotation.Look(offset, Lean), rotationSpeed * time);
            butterfly.Object.Position = LimitedStep.Towards(butterfly.Object.Position, butterfly.Target, speed * time);
        }
    }

    void ChooseTarget(Butterfly butterfly)
    {
        (var point, butterfly.Point) = _paths!.GetNewPoint(butterfly.Point);
        butterfly.Target = PathNetwork.Near(point);
    }

    sealed class Butterfly(SceneObject thing, int point)
    {
        public SceneObject Object { get; } = thing;

        /// <summary>The index of the point where the butterfly is, or to which it flies.</summary>
        public int Point { get; set; } = point;

        public Vector3 Target { get; set; }
    }
}
