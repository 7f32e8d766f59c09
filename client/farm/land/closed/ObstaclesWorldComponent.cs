using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Scatters trees, stones and logs over land that the player hasn't begun to clear.</summary>
public sealed class ObstaclesWorldComponent : Component
{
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

    /// <summary>Returns the new density of a cell.</summary>
    /// <param name="density">The current density, from 0 to 255.</param>
    /// <param name="depth">The size of the change, as a fraction of the highest density.</param>
    public delegate byte Operation(byte density, float depth);

    public static byte AddOperation(byte density, float depth) => (byte)Math.Clamp(density + 255 * depth, 0, 255);

    public static byte RemoveOperation(byte density, float depth) => AddOperation(density, -depth);

    /// <summary>Adds and removes objects according to the data and the state of the land. Objects that remain aren't changed.</summary>
    public void UpdateObjects()
    {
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
                _placed.Add((position, template), thing = Object.AddChild(Build(template)));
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
                    foreach (var thing in EnumerateObstaclesType(
                        _rawData[kind + Kinds * (x + y * worldRect.width)], x, y, kind, unchecked(kind * 5866489 + 9990804)))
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
            float jitterX = random.Range(-.5f, .5f), jitterY = random.Range(-.5f, .5f);
            var position = new Vector3(MathF.Round((jitterX + x + worldRect.x) * 100) / 100, 0, MathF.Round((jitterY + y + worldRect.y) * 100) / 100);
            if (IsAvailableInPosition(position, kind))
                yield return (position, obstacles[kind].GetRandomObject(ref random), obstacles[kind].GetRandomSize(ref random));
        }
    }

    /// <summary>Returns whether obstacles may be at a position. False on land that is open or being cleared. The kind makes no difference.</summary>
    public static bool IsAvailableInPosition(Vector3 position, int kind)
    {
        var cell = FieldSpace.FromWorld(position);
        int area = Array.FindIndex(GlobalConfigs.Instance.homeScene.expansions, area => area.rect.ToFloatRect().Contains(cell));
        return area < 0 || Expansions.InstanceReadonly.GetState((ExpansionId)area) == Expansions.UnlockState.Locked;
    }

    /// <summary>Changes the densities in a round spot. The change is strongest at the centre.</summary>
    /// <param name="position">The centre of the spot, in world units along x and z.</param>
    /// <param name="radius">The radius of the spot, in cells.</param>
    /// <param name="kind">The index of the kind in <see cref="obstacles"/>.</param>
    /// <param name="depth">The size of the change at the centre, from 0 to 1.</param>
    /// <param name="operation">Calculates the new density of each cell.</param>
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
        // Calls the handler immediately, and whenever the state of land changes, for example when the player begins to clear it.
        Own(Expansions.Follow(UpdateObjects));
    }

    void FitData() => Array.Resize(ref _rawData, worldRect.width * worldRect.height * Kinds);

    SceneObject Build(Model template)
    {
        var thing = template.Build();
        if (Array.Exists(obstacles, kind => kind.sways && kind.Objects.Contains(template)))
            Foliage.PrepareWildPlant(thing);
        return thing;
    }
}
