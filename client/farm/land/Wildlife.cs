using Corvane.World;

namespace Corvane.Farm;

/// <summary>The wild animals around the farm, and the boats that sail along the river.</summary>
public sealed class Wildlife : Component
{
    /// <summary>The minimum distance between a rabbit's path and the centre of an obstacle or a landmark, in cells.</summary>
    const float FromObstacle = .75f, FromLandmark = 1.6f;

    /// <summary>The scale of the animals' models.</summary>
    const float RabbitSize = .8f, ButterflySize = .62f, BirdSize = .75f;

    static readonly string[] Rabbits = ["rabbit", "rabbitGrey"], Butterflies = ["butterflyBlue", "butterflyYellow", "butterflyPink"];

    /// <summary>The groups that disappear when the player begins to clear their land.</summary>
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
        var places = WildlifePaths.FindPlaces(group.radius, IsOpen);
        var pairs = WildlifePaths.Connect(places, IsOpen);
        var life = isOnGround ? CreateRabbits(group.count, places, pairs) : CreateButterflies(group.count, places, pairs);
        var seen = AddWhileVisible(life, group.at, group.radius + 1);
        if (group.expansion < 0)
            return;
        var area = (ExpansionId)group.expansion;
        _onClosedLand.Add((area, seen));
        // Darkens the animals like the land. This happens when they first come into view, because they don't exist before.
        life.Object.Add(new FarmVignetteBehaviour
        {
            obstaclesContainer = life.Object,
            animalsContainer = life.Object,
            vignetteArea = new() { points = GetOutline(area) }
        });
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

    /// <summary>Returns the outline of a piece of land for a <see cref="SimpleArea"/>. It is one cell larger, because butterflies cross the border.</summary>
    /// <returns>Each corner three times, because its two control points are at the same position. This keeps the edges straight.</returns>
    static Vector3[] GetOutline(ExpansionId area)
    {
        var rect = GlobalConfigs.Instance.homeScene.expansions[(int)area].rect.ToFloatRect().Grow(1);
        return [.. new[] { rect.Min, new(rect.Right, rect.Y), rect.Max, new(rect.X, rect.Top) }
            .SelectMany(corner => Enumerable.Repeat(FieldSpace.ToWorld(corner), 3))];
    }

    /// <summary>Returns whether rabbits can hop through a position, because no obstacle or landmark is near. Flowers don't count as obstacles.</summary>
    bool IsFree(Vector2 position) =>
        !_land.obstacles.Any(kind => kind.model != "flowers" && kind.at.Any(thing => Vector2.Distance(thing, position) < FromObstacle))
        && !_land.landmarks.Any(kind => kind.at.Any(thing => Vector2.Distance(thing, position) < FromLandmark));

    /// <summary>Adds birds, which fly at the group's height, or boats, whose height is 0.</summary>
    void AddMovingGroup(LandData.MovingGroup group)
    {
        SceneObject[] things = [.. group.models.Select(model => Build(model, group.height > 0 ? BirdSize : 1))];
        var middle = group.path.Aggregate((sum, next) => sum + next) / group.path.Length;
        Vector3[] path = [.. group.path.Select(point => FieldSpace.ToWorld(point - middle) + new Vector3(0, group.height, 0))];
        Component life = group.pause == 0 ? MoveInCircle(things, path, group.speed) : MoveInTurn(things, path, group.speed, group.pause);
        foreach (var thing in things)
            life.Object.AddChild(thing);
        AddWhileVisible(life, middle, group.path.Max(point => Vector2.Distance(point, middle)) + 3);
    }

    /// <summary>Moves all things at the same time, at equal distances from each other.</summary>
    /// <remarks>The path can have few points (a high step), because models turn gradually at its corners.</remarks>
    static BezierAnimator MoveInCircle(SceneObject[] things, Vector3[] path, float speed) => new()
    {
        points = WildlifePaths.WithTangents(path, isLoop: true),
        speed = speed,
        rotationSpeed = 60,
        step = 1,
        animationObjects = things,
        offsets = [.. things.Select((_, i) => i / (float)things.Length)]
    };

    /// <summary>Moves one thing at a time from one end of the path to the other, with a pause in between.</summary>
    static DirectionalBezierAnimator MoveInTurn(SceneObject[] things, Vector3[] path, float speed, float pause) => new()
    {
        points = WildlifePaths.WithTangents(path, isLoop: false),
        speed = [.. things.Select(_ => speed)],
        rotationSpeed = 40,
        step = 1,
        movingObject = things,
        cycleDelay = pause
    };

    /// <summary>Adds a group, which exists only while the camera sees its surroundings.</summary>
    ActiveWhileVisible AddWhileVisible(Component life, Vector2 centre, float radius) =>
        Object.AddChild(new ActiveWhileVisible(life, radius) { Object = { Position = FieldSpace.ToWorld(centre) } });

    /// <summary>Builds the model of an animal or a boat. Turns it around, because models face the camera, but must face the direction of movement.</summary>
    SceneObject Build(string name, float size)
    {
        var shape = _models[name].Build();
        shape.Angles = new(0, 180, 0);
        FBXAnimationController.AddTo(shape);
        return new(name) { Scale = new(size), Children = [shape] };
    }
}
