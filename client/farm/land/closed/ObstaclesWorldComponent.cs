using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets trees, stones and logs lie about on the land that the player hasn't begun to clear.</summary>
public sealed class ObstaclesWorldComponent : Component
{
    readonly Dictionary<(Vector3, Model), SceneObject> _placed = [];
    byte[] _rawData = new byte[100];

    public ObstacleTypes[] obstacles { get; init; } = [];

    /// <summary>The covered cells, along x and z.</summary>
    public RectInt worldRect { get; init; } = new(0, 0, 10, 10);

    /// <summary>How thick each kind lies on each cell: along x, then z, with the kinds of a cell side by side.</summary>
    public byte[] rawData { get => _rawData; init => _rawData = value; }

    /// <summary>How many lie there.</summary>
    public int count { get; private set; }

    int Kinds => Math.Max(1, obstacles.Length);

    /// <summary>Changes how thick something lies on a cell, by a share from 0 to 1.</summary>
    public delegate byte Operation(byte density, float depth);

    public static byte AddOperation(byte density, float depth) => (byte)Math.Clamp(density + 255 * depth, 0, 255);

    public static byte RemoveOperation(byte density, float depth) => AddOperation(density, -depth);

    /// <summary>Lets everything lie where it belongs now. What stays isn't touched.</summary>
    public void UpdateObjects()
    {
        var wanted = EnumerateTree(new(0, 0, worldRect.width, worldRect.height)).OrderByDescending(thing => thing.Position.Z).ToList();
        var gone = _placed.Keys.Except(wanted.Select(thing => (thing.Position, thing.Template))).ToList();
        foreach (var place in gone)
        {
            _placed[place].Destroy();
            _placed.Remove(place);
        }
        count = 0;
        foreach (var (position, template, size) in wanted)
        {
            if (!_placed.TryGetValue((position, template), out var thing))
            {
                _placed.Add((position, template), thing = Object.AddChild(Build(template)));
                thing.Position = position;
                thing.Scale = new(size.X, 1, size.Y);
            }
            if (thing.SiblingIndex != count)
                thing.SiblingIndex = count;
            count++;
        }
    }

    /// <summary>What lies on some cells, counted from the grid's first one.</summary>
    public IEnumerable<(Vector3 Position, Model Template, Vector2 Size)> EnumerateTree(RectInt cells)
    {
        for (int y = Math.Max(0, cells.y); y < Math.Min(worldRect.height, cells.yMax); y++)
            for (int x = Math.Max(0, cells.x); x < Math.Min(worldRect.width, cells.xMax); x++)
                for (int kind = 0; kind < obstacles.Length; kind++)
                    foreach (var thing in EnumerateObstaclesType(_rawData[kind + Kinds * (x + y * worldRect.width)], x, y, kind, unchecked(kind * 5866489 + 9990804)))
                        yield return thing;
    }

    /// <summary>What lies of one kind on one cell: around its first corner.</summary>
    public IEnumerable<(Vector3 Position, Model Template, Vector2 Size)> EnumerateObstaclesType(byte density, int x, int y, int kind, int seed)
    {
        if (density == 0)
            yield break;
        var random = new ScatterRandom(density, x, y, seed);
        int things = (int)MathF.Round(obstacles[kind].count * density / 255f);
        for (int i = 0; i < things; i++)
        {
            float jitterX = random.Range(-.5f, .5f), jitterY = random.Range(-.5f, .5f);
            var position = new Vector3(MathF.Round((jitterX + x + worldRect.x) * 100) / 100, 0, MathF.Round((jitterY + y + worldRect.y) * 100) / 100);
            if (IsAvailableInPosition(position, kind))
                yield return (position, obstacles[kind].GetRandomObject(ref random), obstacles[kind].GetRandomSize(ref random));
        }
    }

    /// <summary>Nothing lies where the player has begun to clear the land.</summary>
    public static bool IsAvailableInPosition(Vector3 position, int kind)
    {
        var cell = FieldSpace.FromWorld(position);
        int area = Array.FindIndex(GlobalConfigs.Instance.homeScene.expansions, area => area.rect.ToFloatRect().Contains(cell));
        return area < 0 || Expansions.InstanceReadonly.GetState((ExpansionId)area) == Expansions.UnlockState.Locked;
    }

    /// <summary>Paints a round spot, strongest in its middle.</summary>
    /// <param name="position">Its middle, on the ground.</param>
    /// <param name="radius">In cells.</param>
    /// <param name="kind">What lies there.</param>
    /// <param name="depth">At the middle, from 0 to 1.</param>
    /// <param name="operation">What happens to each cell.</param>
    public void ApplyBrush(Vector2 position, float radius, int kind, float depth, Operation operation)
    {
        FitData();
        foreach (var (cell, weight) in Brush.Cells(position - new Vector2(worldRect.x, worldRect.y), radius, new(worldRect.width, worldRect.height)))
        {
            ref byte density = ref _rawData[kind + Kinds * (cell.x + worldRect.width * cell.y)];
            density = operation(density, weight * depth);
        }
    }

    public void Clear()
    {
        Array.Clear(_rawData);
        UpdateObjects();
    }

    protected override void OnCreate() => Begin().Forget();

    async Task Begin()
    {
        FitData();
        await Task.WhenAll(obstacles.Select(kind => kind.Initialize()));
        if (IsDestroyed)
            return;
        // Calls back at once, and later for every change, also of land that is only being cleared.
        Own(Expansions.Follow(UpdateObjects));
    }

    void FitData() => Array.Resize(ref _rawData, worldRect.width * worldRect.height * Kinds);

    SceneObject Build(Model template)
    {
        var thing = template.Build();
        if (Array.Exists(obstacles, kind => kind.sways && kind.Objects.Contains(template)))
            Foliage.DressPlant(thing);
        return thing;
    }
}
