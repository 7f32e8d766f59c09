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

    /// <summary>Hides the animals on land that the player has begun to clear. Called whenever the state of land has changed.</summary>
    public void UpdateAreas()
    {
        foreach (var (area, group) in _onClosedLand)
            group.Active = Expansions.InstanceReadonly.GetState(area) == Expansions.UnlockState.Locked;
    }

    /// <summary>Adds rabbits or butterflies, which stay near a position.</summary>
    void AddGroup(LandData.WildlifeGroup group)
    {
        Component life = group.kind == LandData.WildlifeKind.Rabbits ? CreateRabbits(group) : CreateButterflies(group);
        var shown = AddWhileVisible(life, group.at, group.radius + 1);
        bool isOnClosedLand = group.expansion >= 0;
        if (!isOnClosedLand)
            return;
        _onClosedLand.Add(((ExpansionId)group.expansion, shown));
        // Darkens the animals like the land. This happens when they first come into view, because they don't exist before.
        life.Object.Add(new FarmVignetteBehaviour
        {
            obstaclesContainer = life.Object,
            animalsContainer = life.Object,
            vignetteArea = new() { points = GetOutline((ExpansionId)group.expansion) }
        });
    }

    RabbitJumpAnimation CreateRabbits(LandData.WildlifeGroup group)
    {
        bool IsOpen(Vector2 offset) => IsFree(group.at + offset);
        var places = WildlifePaths.FindPlaces(group.radius, IsOpen);
        return new()
        {
            rabbitPrefab = i => Build(Rabbits[i % Rabbits.Length], RabbitSize),
            count = group.count,
            points = Array.ConvertAll(places, FieldSpace.ToWorld),
            pairs = WildlifePaths.Connect(places, IsOpen)
        };
    }

    /// <summary>Returns whether rabbits can hop through a position, because no obstacle or landmark is near. They hop over flowers.</summary>
    bool IsFree(Vector2 position) =>
        !IsNear(position, _land.obstacles.Where(kind => kind.model != "flowers"), FromObstacle) && !IsNear(position, _land.landmarks, FromLandmark);

    static bool IsNear(Vector2 position, IEnumerable<LandData.PlantGroup> things, float distance) =>
        things.Any(kind => kind.at.Any(thing => Vector2.Distance(thing, position) < distance));

    ButterfliesFlyAnimation CreateButterflies(LandData.WildlifeGroup group)
    {
        // Butterflies fly over all obstacles, each place at one of three heights.
        var places = WildlifePaths.FindPlaces(group.radius, isOpen: _ => true);
        return new()
        {
            butterflyPrefabs = Array.ConvertAll<string, Func<SceneObject>>(Butterflies, name => () => Build(name, ButterflySize)),
            count = group.count,
            points = [.. places.Select((place, i) => FieldSpace.ToWorld(place) + new Vector3(0, .55f + i % 3 * .3f, 0))],
            pairs = WildlifePaths.Connect(places, isOpen: _ => true)
        };
    }

    /// <summary>Returns the outline of a piece of land for a <see cref="SimpleArea"/>. It is one cell larger, because butterflies cross the border.</summary>
    /// <returns>Each corner three times, because its two control points are at the same position. This keeps the edges straight.</returns>
    static Vector3[] GetOutline(ExpansionId area)
    {
        var rect = GlobalConfigs.Instance.homeScene.expansions[(int)area].rect.ToFloatRect().Grow(1);
        return [.. new[] { rect.Min, new(rect.Right, rect.Y), rect.Max, new(rect.X, rect.Top) }
            .SelectMany(corner => Enumerable.Repeat(FieldSpace.ToWorld(corner), 3))];
    }

    /// <summary>Adds birds or boats, which move along a path.</summary>
    void AddMovingGroup(LandData.MovingGroup group)
    {
        bool isFlying = group.height > 0, movesInTurn = group.pause > 0;
        SceneObject[] things = [.. group.models.Select(model => Build(model, isFlying ? BirdSize : 1))];
        var middle = group.path.Aggregate((sum, next) => sum + next) / group.path.Length;
        Vector3[] path = [.. group.path.Select(point => FieldSpace.ToWorld(point - middle) + new Vector3(0, group.height, 0))];
        Component life = movesInTurn ? MoveInTurn(things, path, group.speed, group.pause) : MoveInCircle(things, path, group.speed);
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
