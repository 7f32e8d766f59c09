namespace Corvane.World;

/// <summary>Makes rabbits hop between given points and rest at each.</summary>
public sealed class RabbitJumpAnimation : Component, IUpdate
{
    const float Arrived = .01f;

    readonly List<Rabbit> _rabbits = [];
    PathNetwork? _paths;

    /// <summary>Creates the rabbit with this index. Its front must face its z direction.</summary>
    public required Func<int, SceneObject> rabbitPrefab { get; init; }

    public int count { get; init; }

    /// <summary>How fast a rabbit turns, in degrees per second.</summary>
    public float rotationSpeed { get; init; } = 360;

    /// <summary>The points between which the animals move, in the space of this component's object.</summary>
    public required Vector3[] points { get; init; }

    /// <summary>The paths that the animals may take, each as the indices of the two <see cref="points"/> that it connects.</summary>
    public required Vector2Int[] pairs { get; init; }

    /// <summary>The speed in world units per second, depending on the time since the rabbit started to hop, in seconds.</summary>
    public Curve rabbitMoveCurve { get; init; } = new((0, .9f));

    /// <summary>The number of rabbits that have chosen each point as their next target. A resting rabbit has already chosen one.</summary>
    internal IReadOnlyList<int> PointsWeight => _paths!.AnimalCounts;

    protected override void OnCreate()
    {
        _paths = new(points, pairs);
        // The first rabbit begins at a random point, and each of the others at the next one.
        int first = System.Random.Shared.Next(1, 100);
        for (int i = 0; i < count; i++)
            _rabbits.Add(new(Object.AddChild(rabbitPrefab(i)), (first + i) % points.Length, _paths));
    }

    void IUpdate.Update()
    {
        foreach (var rabbit in _rabbits)
            rabbit.Update(rotationSpeed, rabbitMoveCurve);
    }

    sealed class Rabbit
    {
        readonly SceneObject _model;
        readonly FBXAnimationController? _animator;
        readonly PathNetwork _paths;
        Vector3 _targetPoint;
        float _waitTime;
        double _animationTime; // when the last hop began

        /// <summary>The index of the point to which the rabbit hops or, while it rests, will hop next.</summary>
        int _currentPointIndex;

        public Rabbit(SceneObject gameobject, int point, PathNetwork paths)
        {
            _model = gameobject;
            _currentPointIndex = point;
            _paths = paths;
            gameobject.Position = paths[point];
            paths.Enter(point);
            _animator = gameobject.GetBelow<FBXAnimationController>();
            StartHop();
            UpdatePoint();
        }

        public void Update(float rotationSpeed, Curve speed)
        {
            float time = App.Clock.Delta;
            if (Vector3.Distance(_model.Position, _targetPoint) < Arrived)
            {
                UpdatePoint();
                _waitTime = .75f + MathUtils.Random(4.25f);
                _animator?.Play("default");
            }
            if (_waitTime > 0)
            {
                _waitTime -= time;
                if (_waitTime <= 0)
                    StartHop();
                return;
            }
            var offset = _targetPoint - _model.Position;
            _model.Rotation = LimitedStep.Towards(_model.Rotation, Rotation.Look(offset with { Y = 0 }), rotationSpeed * time);
            _model.Position = LimitedStep.Towards(_model.Position, _targetPoint, speed.At((float)(App.Clock.Now - _animationTime)) * time);
        }

        void StartHop()
        {
            _animator?.Play("jump");
            _animationTime = App.Clock.Now;
        }

        /// <summary>Chooses the next point of the path network, and a target near it at the same height.</summary>
        void UpdatePoint()
        {
            (var point, _currentPointIndex) = _paths.GetNewPoint(_currentPointIndex);
            _targetPoint = PathNetwork.Near(point) with { Y = point.Y };
        }
    }
}
