using Corvane.World;

namespace Corvane.Farm;

/// <summary>Scatters trees, stones and logs over land that the player hasn't begun to clear.</summary>
/// <remarks>Their positions look random, but are the same each time. The other part contains the grid that says how densely they cover each cell.</remarks>
public sealed partial class ObstaclesWorldComponent : Component
{
    /// <summary>The objects in the scene. Two equal obstacles would look like one, so they share an object.</summary>
    readonly Dictionary<Obstacle, SceneObject> _placed = [];

    /// <summary>The kinds of obstacles. All other members refer to a kind by its index.</summary>
    public ObstacleTypes[] obstacles { get; init; } = [];

    /// <summary>The number of trees, stones and other obstacles that are currently shown.</summary>
    public int count { get; private set; }

    /// <param name="Size">The horizontal scale of the model, along the x and the z axis.</param>
    public readonly record struct Obstacle(Vector3 Position, Model Template, Vector2 Size, bool Sways);

    /// <summary>Adds and removes objects according to the grid and the state of the land. Sorts them by z, the highest first.</summary>
    public void UpdateObjects()
    {
        Obstacle[] wanted = [.. EnumerateTree(new(0, 0, worldRect.width, worldRect.height)).OrderByDescending(obstacle => obstacle.Position.Z)];
        foreach (var gone in _placed.Keys.Except(wanted).ToArray())
            if (_placed.Remove(gone, out var thing))
                thing.Destroy();
        for (int i = 0; i < wanted.Length; i++)
        {
            if (!_placed.TryGetValue(wanted[i], out var thing))
                _placed[wanted[i]] = thing = Object.AddChild(Build(wanted[i]));
            thing.SiblingIndex = i;
        }
        count = wanted.Length;
    }

    /// <summary>Returns the obstacles in some cells, row by row.</summary>
    /// <param name="cells">The cells along x and z, relative to the first cell of <see cref="worldRect"/>. Those outside the grid are skipped.</param>
    public IEnumerable<Obstacle> EnumerateTree(RectInt cells) =>
        from z in Enumerable.Range(cells.y, cells.height)
        from x in Enumerable.Range(cells.x, cells.width)
        where new RectInt(0, 0, worldRect.width, worldRect.height).Contains(new(x, z))
        from kind in Enumerable.Range(0, obstacles.Length)
        from obstacle in EnumerateObstaclesType(_rawData[GetIndex(x, z, kind)], x, z, kind, GetSeed(kind))
        select obstacle;

    /// <summary>Returns the obstacles of one kind that belong to one cell. They are scattered up to half a cell around its coordinates.</summary>
    /// <param name="density">The share of the kind's maximum number of obstacles, from 0 to 255.</param>
    /// <param name="seed">A number that differs for each kind. Otherwise, all kinds would be at the same positions.</param>
    public IEnumerable<Obstacle> EnumerateObstaclesType(byte density, int x, int z, int kind, int seed)
    {
        if (density == 0)
            yield break;
        var type = obstacles[kind];
        var random = new ScatterRandom(density, x, z, seed);
        int things = (int)MathF.Round(type.count * density / 255f);
        for (int i = 0; i < things; i++)
        {
            // All obstacles would move if the order of the random numbers changed. Rejected positions only use two of them.
            float jitterX = random.Range(-.5f, .5f), jitterZ = random.Range(-.5f, .5f);
            var position = new Vector3(Rounded(jitterX + x + worldRect.x), 0, Rounded(jitterZ + z + worldRect.y));
            if (IsAvailableInPosition(position, kind))
                yield return new(position, type.GetRandomObject(ref random), type.GetRandomSize(ref random), type.sways);
        }

        static float Rounded(float coordinate) => MathF.Round(coordinate * 100) / 100;
    }

    /// <summary>Returns whether obstacles may be at a position. False on land that is open or being cleared.</summary>
    /// <param name="kind">Ignored, because all kinds may be at the same positions.</param>
    public static bool IsAvailableInPosition(Vector3 position, int kind)
    {
        var cell = MathUtils.Round(FieldSpace.FromWorld(position), MathUtils.RoundType.Floor);
        bool isLand = GlobalConfigs.Instance.homeScene.ExpansionByCell.TryGetValue(cell, out var land);
        return !isLand || Expansions.InstanceReadonly.GetState(land) == Expansions.UnlockState.Locked;
    }

    protected override void OnCreate() => Begin().Forget();

    async Task Begin()
    {
        FitData();
        await Task.WhenAll(obstacles.Select(kind => kind.Initialize()));
        if (IsDestroyed)
            return;
        // Calls the handler immediately, and whenever the state of land changes, for example when the player begins to clear it.
        Own(Expansions.Follow(UpdateObjects));
    }

    /// <summary>Returns the seed of a kind's random numbers. The factors are arbitrary, but with others, all obstacles would be elsewhere.</summary>
    static int GetSeed(int kind) => unchecked(kind * 5866489 + 9990804);

    SceneObject Build(Obstacle obstacle)
    {
        var thing = obstacle.Template.Build();
        thing.Position = obstacle.Position;
        thing.Scale = new(obstacle.Size.X, 1, obstacle.Size.Y);
        if (obstacle.Sways)
            Foliage.PrepareWildPlant(thing);
        return thing;
    }
}
