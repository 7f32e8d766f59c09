using Corvane.World;

namespace Corvane.Farm;

/// <summary>Scatters trees, stones and logs over land that the player hasn't begun to clear.</summary>
public sealed partial class ObstaclesWorldComponent : Component
{
    /// <summary>The numbers that choose the obstacles' positions. With other numbers, all obstacles would be elsewhere.</summary>
    const int Seed = 9990804, SeedStep = 5866489;

    readonly Dictionary<(Vector3, Model), SceneObject> _placed = [];
    byte[] _rawData = new byte[100];

    public ObstacleTypes[] obstacles { get; init; } = [];

    /// <summary>The area that <see cref="rawData"/> covers, in cells along x and z.</summary>
    public RectInt worldRect { get; init; } = new(0, 0, 10, 10);

    /// <summary>The density of each kind of obstacle in each cell, from 0 to 255: cell by cell along x, then z, with one byte for each kind.</summary>
    public byte[] rawData { get => _rawData; init => _rawData = value; }

    /// <summary>The number of trees, stones and other obstacles that are currently shown.</summary>
    public int count { get; private set; }

    int Kinds => Math.Max(1, obstacles.Length);

    /// <summary>Adds and removes objects according to the data and the state of the land. Objects that remain aren't changed.</summary>
    public void UpdateObjects()
    {
        // Far objects come first, because the last sibling is drawn on top.
        var wanted = EnumerateTree(new(0, 0, worldRect.width, worldRect.height)).OrderByDescending(thing => thing.Position.Z).ToList();
        var gone = _placed.Keys.Except(wanted.Select(thing => (thing.Position, thing.Template))).ToList();
        foreach (var obstacle in gone)
        {
            _placed[obstacle].Destroy();
            _placed.Remove(obstacle);
        }
        count = 0;
        foreach (var (position, template, size) in wanted)
        {
            if (!_placed.TryGetValue((position, template), out var thing))
            {
                thing = Object.AddChild(Build(template));
                _placed.Add((position, template), thing);
                thing.Position = position;
                thing.Scale = new(size.X, 1, size.Y);
            }
            if (thing.SiblingIndex != count)
                thing.SiblingIndex = count;
            count++;
        }
    }

    /// <summary>Returns the objects in some cells.</summary>
    /// <param name="cells">The cells, relative to the first cell of <see cref="worldRect"/>.</param>
    public IEnumerable<(Vector3 Position, Model Template, Vector2 Size)> EnumerateTree(RectInt cells)
    {
        for (int y = Math.Max(0, cells.y); y < Math.Min(worldRect.height, cells.yMax); y++)
            for (int x = Math.Max(0, cells.x); x < Math.Min(worldRect.width, cells.xMax); x++)
                for (int kind = 0; kind < obstacles.Length; kind++)
                    foreach (var thing in EnumerateObstaclesType(_rawData[GetIndex(x, y, kind)], x, y, kind, unchecked(kind * SeedStep + Seed)))
                        yield return thing;
    }

    /// <summary>Returns the objects of one kind that belong to one cell, at random positions up to half a cell away from its coordinates.</summary>
    public IEnumerable<(Vector3 Position, Model Template, Vector2 Size)> EnumerateObstaclesType(byte density, int x, int y, int kind, int seed)
    {
        if (density == 0)
            yield break;
        var random = new ScatterRandom(density, x, y, seed);
        int things = (int)MathF.Round(obstacles[kind].count * density / 255f);
        for (int i = 0; i < things; i++)
        {
            // All obstacles would move if the order of the random numbers changed. Rejected positions only use two of them.
            float jitterX = random.Range(-.5f, .5f), jitterY = random.Range(-.5f, .5f);
            var position = new Vector3(Rounded(jitterX + x + worldRect.x), 0, Rounded(jitterY + y + worldRect.y));
            if (IsAvailableInPosition(position, kind))
                yield return (position, obstacles[kind].GetRandomObject(ref random), obstacles[kind].GetRandomSize(ref random));
        }

        static float Rounded(float coordinate) => MathF.Round(coordinate * 100) / 100;
    }

    /// <summary>Returns whether obstacles may be at a position. False on land that is open or being cleared. All kinds are treated the same.</summary>
    public static bool IsAvailableInPosition(Vector3 position, int kind)
    {
        var cell = FieldSpace.FromWorld(position);
        int area = Array.FindIndex(GlobalConfigs.Instance.homeScene.expansions, area => area.rect.ToFloatRect().Contains(cell));
        return area < 0 || Expansions.InstanceReadonly.GetState((ExpansionId)area) == Expansions.UnlockState.Locked;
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

    int GetIndex(int x, int y, int kind) => kind + Kinds * (x + y * worldRect.width);

    void FitData() => Array.Resize(ref _rawData, worldRect.width * worldRect.height * Kinds);

    SceneObject Build(Model template)
    {
        var thing = template.Build();
        if (Array.Exists(obstacles, kind => kind.sways && kind.Objects.Contains(template)))
            Foliage.PrepareWildPlant(thing);
        return thing;
    }
}
