using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The wild animals around the farm, and the boats that sail along the river.</summary>
public sealed class Wildlife : Component
{
    /// <summary>The minimum number of places between which the animals of a group move.</summary>
    const int MinPlaces = 7;

    /// <summary>The minimum distance between a rabbit's path and the centre of an obstacle or a landmark, in cells.</summary>
    const float FromObstacle = .75f, FromLandmark = 1.6f;

    /// <summary>The scale of the animals' models.</summary>
    const float RabbitSize = .8f, ButterflySize = .62f, BirdSize = .75f;

    static readonly string[] Rabbits = ["rabbit", "rabbitGrey"], Butterflies = ["butterflyBlue", "butterflyYellow", "butterflyPink"];

    readonly List<(ExpansionId Area, SceneObject Group)> _onClosedLand = [];
    readonly Dictionary<string, Model> _models;
    readonly LandData _land;

    Wildlife(Dictionary<string, Model> models, LandData land)
    {
        _models = models;
        _land = land;
        foreach (var group in land.wildlife)
            AddGroup(group);
        foreach (var group in land.movingGroups)
            AddMovingGroup(group);
    }

    public static async Task<Wildlife> Create(LandData land)
    {
        string[] names = [.. Rabbits.Concat(Butterflies).Concat(land.movingGroups.SelectMany(group => group.models)).Distinct()];
        var models = await Task.WhenAll(names.Select(App.Assets.LoadAsync<Model>));
        return new(names.Zip(models).ToDictionary(), land);
    }

    /// <summary>Hides the animals on land that the player has begun to clear.</summary>
    public void UpdateAreas()
    {
        foreach (var (area, group) in _onClosedLand)
            group.Active = Expansions.InstanceReadonly.GetState(area) == Expansions.UnlockState.Locked;
    }

    void AddGroup(LandData.WildlifeGroup group)
    {
        bool isOnGround = group.kind == LandData.WildlifeKind.Rabbits;
        bool IsOpen(Vector2 position) => !isOnGround || IsFree(group.at + position);
        var places = FindPlaces(group.radius, IsOpen);
        var pairs = Connect(places, IsOpen);
        var life = isOnGround ? CreateRabbits(group.count, places, pairs) : CreateButterflies(group.count, places, pairs);
        var seen = new ActiveWhileVisible(life, group.radius + 1);
        seen.Object.Position = FieldSpace.ToWorld(group.at);
        Object.AddChild(seen);
        if (group.expansion < 0)
            return;
        // Darkens the animals on closed land when they are created, which happens when they first come into view.
        life.Object.Add(new FarmVignetteBehaviour
        {
            obstaclesContainer = life.Object,
            animalsContainer = life.Object,
            vignetteArea = new() { points = GetOutline((ExpansionId)group.expansion) }
        });
        _onClosedLand.Add(((ExpansionId)group.expansion, seen));
    }

    Component CreateRabbits(int count, Vector2[] places, Vector2Int[] pairs) => new RabbitJumpAnimation
    {
        rabbitPrefab = i => Build(Rabbits[i % Rabbits.Length], RabbitSize),
        count = count,
        points = Array.ConvertAll(places, FieldSpace.ToWorld),
        pairs = pairs
    };

    Component CreateButterflies(int count, Vector2[] places, Vector2Int[] pairs) => new ButterfliesFlyAnimation
    {
        butterflyPrefabs = Array.ConvertAll<string, Func<SceneObject>>(Butterflies, name => () => Build(name, ButterflySize)),
        count = count,
        points = [.. places.Select((place, i) => FieldSpace.ToWorld(place) + new Vector3(0, .55f + i % 3 * .3f, 0))],
        pairs = pairs,
    };

    /// <summary>Finds places for the animals of a group. Returns fewer than <see cref="MinPlaces"/> if there is hardly any room.</summary>
    /// <param name="radius">The radius of the group's area, in cells.</param>
    /// <param name="isOpen">Returns whether an animal can be at a position relative to the centre of the area.</param>
    static Vector2[] FindPlaces(float radius, Func<Vector2, bool> isOpen)
    {
        Vector2[] places = [];
        for (int pointCount = MinPlaces; places.Length < MinPlaces && pointCount < 10 * MinPlaces; pointCount++)
            places = [.. Spread(pointCount, radius).Where(isOpen)];
        return places;
    }

    /// <summary>Connects each place with two others to which the animals can move: the nearest ones, if possible without an obstacle on the way.</summary>
    /// <returns>Pairs of indices of places.</returns>
    static Vector2Int[] Connect(Vector2[] places, Func<Vector2, bool> isOpen)
    {
        IEnumerable<int> GetNeighbours(int index) => Enumerable.Range(0, places.Length)
            .Where(other => other != index)
            .OrderBy(other => isOpen((places[index] + places[other]) / 2) ? 0 : 1)
            .ThenBy(other => Vector2.Distance(places[index], places[other]))
            .Take(2);
        return [.. Enumerable.Range(0, places.Length).SelectMany(GetNeighbours, (index, other) => new Vector2Int(index, other))];
    }

    /// <summary>Returns the outline of a piece of land for a <see cref="SimpleArea"/>. It is one cell larger, because butterflies cross the border.</summary>
    static Vector3[] GetOutline(ExpansionId area)
    {
        var rect = GlobalConfigs.Instance.homeScene.expansions[(int)area].rect.ToFloatRect().Grow(1);
        return [.. new[] { rect.Min, new(rect.Right, rect.Y), rect.Max, new(rect.X, rect.Top) }
            .SelectMany(corner => Enumerable.Repeat(FieldSpace.ToWorld(corner), 3))];
    }

    /// <summary>Returns points that fill a circle evenly, from its centre outwards. Each is turned by the golden angle from the previous one.</summary>
    static IEnumerable<Vector2> Spread(int count, float radius) =>
        Enumerable.Range(0, count).Select(i => MathF.Sqrt((i + .5f) / count) * radius * new Vector2(MathF.Cos(i * 2.4f), MathF.Sin(i * 2.4f)));

    /// <summary>Returns whether rabbits can hop through a position, because no obstacle or landmark is near. Flowers don't count as obstacles.</summary>
    bool IsFree(Vector2 position) =>
        !_land.obstacles.Any(kind => kind.model != "flowers" && kind.at.Any(thing => Vector2.Distance(thing, position) < FromObstacle))
        && !_land.landmarks.Any(kind => kind.at.Any(thing => Vector2.Distance(thing, position) < FromLandmark));

    void AddMovingGroup(LandData.MovingGroup group)
    {
        var middle = group.path.Aggregate((sum, next) => sum + next) / group.path.Length;
        Vector3[] points = WithTangents(
            [.. group.path.Select(point => FieldSpace.ToWorld(point - middle) + new Vector3(0, group.height, 0))],
            isLoop: group.pause == 0);
        SceneObject[] things = [.. group.models.Select(model => Build(model, group.height > 0 ? BirdSize : 1))];
        Component life = group.pause == 0
            ? new BezierAnimator
            {
                points = points,
                speed = group.speed,
                rotationSpeed = 60,
                step = 1,
                animationObjects = things,
                offsets = [.. things.Select((_, i) => i / (float)things.Length)]
            }
            : new DirectionalBezierAnimator
            {
                points = points,
                speed = [.. things.Select(_ => group.speed)],
                rotationSpeed = 40,
                step = 1,
                movingObject = things,
                cycleDelay = group.pause
            };
        foreach (var thing in things)
            life.Object.AddChild(thing);
        var seen = new ActiveWhileVisible(life, group.path.Max(point => Vector2.Distance(point, middle)) + 3);
        seen.Object.Position = FieldSpace.ToWorld(middle);
        Object.AddChild(seen);
    }

    /// <summary>Builds the model of an animal or a boat. Turns it around, because models face the camera, but must face the direction of movement.</summary>
    SceneObject Build(string name, float size)
    {
        var shape = _models[name].Build();
        shape.Angles = new(0, 180, 0);
        FBXAnimationController.AddTo(shape);
        return new(name) { Scale = new(size), Children = [shape] };
    }

    /// <summary>Returns a smooth curve through the points, with a control point before and after each of them.</summary>
    static Vector3[] WithTangents(Vector3[] line, bool isLoop) => [.. line.SelectMany((point, i) =>
    {
        int last = line.Length - 1;
        var before = line[i > 0 ? i - 1 : isLoop ? last : 0];
        var after = line[i < last ? i + 1 : isLoop ? 0 : last];
        var slope = (after - before) / 6;
        return new[] { point - slope, point, point + slope };
    })];
}
