using Corvane.Gui;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the tufts of wild grass on the farm. The other parts decide when and where they grow.</summary>
public sealed partial class GameSceneGrass : WorldComponent<GameSceneGrass>
{
    static readonly Lkey CollectGrass = "Grass grows wild on your farm. Let me show you where!";
    static readonly Lkey NoGrass = "Grass grows wild on your farm. You have cut it all; the next tuft needs a little time.";

    /// <summary>The tufts in the scene. They add and remove themselves, and are already listed while their models load.</summary>
    readonly Dictionary<SceneId, GrassEntityBehaviour> _entities = [];

    /// <summary>The tufts that have just grown and whose models are loading. They aren't added again, even if they leave the scene in the meantime.</summary>
    readonly HashSet<SceneId> _spawnQueue = [];

    public IReadOnlyCollection<GrassEntityBehaviour> Entities => _entities.Values;

    /// <summary>Whether fewer tufts have grown than is possible at the player's level.</summary>
    public static bool CanHaveMore => Grass.InstanceReadonly.entities.Count < GrassData.Instance!.maxCount.GetAtLevel(Inventory.InstanceReadonly.level);

    /// <summary>The earliest time at which the next tuft can grow.</summary>
    public static Timestamp SpawnTime => Grass.InstanceReadonly.spawnTime;

    protected override async Task OnLoadScene()
    {
        // Waits for the farm, because tufts occupy cells of its grid, and their positions depend on the land.
        await GameScenePlayerMap.GetAsync(this, Scene);
        await Task.WhenAll(Grass.InstanceReadonly.entities.ToArray().Select(tuft => SpawnEntity(tuft.Key, tuft.Value)));
    }

    public override void WorldLoaded()
    {
        Own(Grass.Follow(OnGrassChanged));
        StartGrowth();
    }

    /// <summary>Adds and removes tufts until the scene shows exactly those in the profile.</summary>
    public void OnGrassChanged()
    {
        var grown = Grass.InstanceReadonly.entities;
        foreach (var (id, tuft) in grown)
            if (!_entities.ContainsKey(id) && !_spawnQueue.Contains(id))
                AddToSpawnQueue(id, tuft).Forget();
        foreach (var tuft in _entities.Values.Where(tuft => !grown.ContainsKey(tuft.SceneId)).ToArray())
            tuft.RemoveFromClient();
    }

    /// <summary>Shows a tuft that has just grown.</summary>
    async Task AddToSpawnQueue(SceneId id, GrassEntity tuft)
    {
        _spawnQueue.Add(id);
        using var end = new Finally(() => _spawnQueue.Remove(id));
        await SpawnEntity(id, tuft);
        SoundConfig.C.grassSpanwEvent.PlayOnceInDefault();
    }

    Task SpawnEntity(SceneId id, GrassEntity tuft)
    {
        var entity = Object.AddChild(new GrassEntityBehaviour(id, tuft.data));
        entity.position = new(tuft.x, tuft.y);
        return entity.Spawn(Scene);
    }

    public void RegisterEntity(GrassEntityBehaviour tuft) => _entities[tuft.SceneId] = tuft;

    public void UnregisterEntity(GrassEntityBehaviour tuft)
    {
        if (_entities.GetValueOrDefault(tuft.SceneId) == tuft)
            _entities.Remove(tuft.SceneId);
    }

    /// <summary>Returns the ids of the tufts in cells where the player builds. They stay visible until the request has removed them from the profile.</summary>
    public SceneId[] GetGrassUnder(IEnumerable<Vector2Int> cells) =>
        [.. cells.Select(cell => HomeSceneGrid.Get(Scene)?.GetEntity(cell.x, cell.y)).OfType<GrassEntityBehaviour>().Distinct().Select(tuft => tuft.SceneId)];

    /// <summary>Returns where a tuft is drawn, in farm cells. This is slightly beside the centre of its cells, so that the tufts don't form rows.</summary>
    /// <param name="cell">The cell of the tuft with the smallest coordinates. It must be on the farm's land, otherwise the result is the origin.</param>
    public Vector2 GetViewPosition(GrassEntityData data, Vector2Int cell)
    {
        var corner = cell.ToVector2();
        if (GameScenePlayerMap.Get(Scene)?.GetExpansion(corner) is not { } land)
            return default;
        // Tufts move away from the middle of the land: along x in even columns, along y in even rows. In odd ones, they move towards it.
        var away = new Vector3(corner - land.Rect.ToFloatRect().Center, 0).Normalized().AsVector2();
        var direction = away * new Vector2(cell.x % 2 == 0 ? 1 : -1, cell.y % 2 == 0 ? 1 : -1);
        // The centre of the cells, moved by up to a sixth of the tuft's size.
        return corner + new Vector2(data.sizeX, data.sizeY) * (new Vector2(.5f) + direction / 6);
    }

    /// <summary>Tells the player that grass grows on the farm, and offers to show a tuft if there is one.</summary>
    public async Task ShowGrassTutorial()
    {
        var (message, button) = _entities.Count > 0 ? (CollectGrass, GlobalKeys.Show) : (NoGrass, GlobalKeys.Ok);
        var answer = await MessageBoxPopup.ShowOk(message, button, GlobalConfigs.Instance.items.grass!.caption);
        if (answer == MessageBoxPopup.ButtonIds.Ok && !IsDestroyed && _entities.Count > 0)
            await ShowEntityTutorial.Start(_entities.Values.First());
    }
}
