using Corvane.World;

namespace Corvane.Farm;

/// <summary>The wild animals around the farm, and the boats on the river. Each group moves only while the camera sees its surroundings.</summary>
public sealed class Wildlife : Component
{
    static readonly string[] Rabbits = ["rabbit", "rabbitGrey"], Butterflies = ["butterflyBlue", "butterflyYellow", "butterflyPink"];

    readonly LandData _land;

    /// <summary>The groups that disappear when the player begins to clear their land.</summary>
    readonly List<(ExpansionId Area, SceneObject Group)> _onClosedLand = [];

    Wildlife(LandData land)
    {
        _land = land;
        foreach (var group in land.wildlife)
            AddGroup(group);
        foreach (var group in land.movingGroups)
            Object.AddChild(MovingGroups.Create(group));
    }

    public static async Task<Wildlife> Create(LandData land)
    {
        var models = Rabbits.Concat(Butterflies).Concat(land.movingGroups.SelectMany(group => group.models)).Distinct();
        await Task.WhenAll(models.Select(App.Assets.LoadAsync<Model>));
        return new(land);
    }

    /// <summary>Hides the animals on land that the player has begun to clear. Called whenever the state of land has changed.</summary>
    public void UpdateAreas()
    {
        foreach (var (area, group) in _onClosedLand)
            group.Active = Expansions.InstanceReadonly.GetState(area) == Expansions.UnlockState.Locked;
    }

    /// <summary>Builds the model of an animal or a boat. Turns it around, because models face the camera, but must face the direction of movement.</summary>
    internal static SceneObject Build(string name, float size)
    {
        var shape = App.Assets.Get<Model>(name).Build();
        shape.Angles = new(0, 180, 0);
        FBXAnimationController.AddTo(shape);
        return new(name) { Scale = new(size), Children = [shape] };
    }

    void AddGroup(LandData.WildlifeGroup group)
    {
        Component animals = group.kind == LandData.WildlifeKind.Rabbits ? CreateRabbits(group) : CreateButterflies(group);
        var shown = Object.AddChild(new ActiveWhileVisible(animals, group.radius + 1) { Object = { Position = FieldSpace.ToWorld(group.at) } });
        bool isOnClosedLand = group.expansion >= 0;
        if (!isOnClosedLand)
            return;
        var area = (ExpansionId)group.expansion;
        _onClosedLand.Add((area, shown));
        // Darkens the animals like the land. This happens when they first come into view, because they don't exist before.
        var ground = new SimpleArea { points = GetOutline(area) };
        animals.Object.Add(new FarmVignetteBehaviour { obstaclesContainer = animals.Object, animalsContainer = animals.Object, vignetteArea = ground });
    }

    RabbitJumpAnimation CreateRabbits(LandData.WildlifeGroup group)
    {
        bool IsOpen(Vector2 offset) => IsFree(group.at + offset);
        var places = WildlifePaths.FindPlaces(group.radius, IsOpen);
        return new()
        {
            rabbitPrefab = i => Build(Rabbits[i % Rabbits.Length], size: .8f),
            count = group.count,
            points = Array.ConvertAll(places, FieldSpace.ToWorld),
            pairs = WildlifePaths.Connect(places, IsOpen)
        };
    }

    /// <summary>Returns whether rabbits can hop through a position, because no obstacle or landmark is near. They hop over flowers.</summary>
    bool IsFree(Vector2 position) =>
        !IsNear(position, _land.obstacles.Where(kind => kind.model != "flowers"), distance: .75f) && !IsNear(position, _land.landmarks, distance: 1.6f);

    static bool IsNear(Vector2 position, IEnumerable<LandData.PlantGroup> things, float distance) =>
        things.Any(kind => kind.at.Any(thing => Vector2.Distance(thing, position) < distance));

    static ButterfliesFlyAnimation CreateButterflies(LandData.WildlifeGroup group)
    {
        // Butterflies fly over all obstacles, each place at one of three heights.
        var places = WildlifePaths.FindPlaces(group.radius, isOpen: _ => true);
        return new()
        {
            butterflyPrefabs = Array.ConvertAll<string, Func<SceneObject>>(Butterflies, name => () => Build(name, size: .62f)),
            count = group.count,
            points = [.. places.Select((place, i) => FieldSpace.ToWorld(place) + new Vector3(0, .55f + i % 3 * .3f, 0))],
            pairs = WildlifePaths.Connect(places, isOpen: _ => true)
        };
    }

    /// <summary>Returns the outline of a piece of land for a <see cref="SimpleArea"/>. It is one cell larger, because butterflies cross the border.</summary>
    static Vector3[] GetOutline(ExpansionId area)
    {
        var rect = GlobalConfigs.Instance.homeScene.expansions[(int)area].rect.ToFloatRect().Grow(1);
        // The control points are at the same positions as their corners. This keeps the edges straight.
        return [.. new[] { rect.Min, new(rect.Right, rect.Y), rect.Max, new(rect.X, rect.Top) }
            .SelectMany(corner => Enumerable.Repeat(FieldSpace.ToWorld(corner), 3))];
    }
}
