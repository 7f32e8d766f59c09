using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The wild grass on the farm. The shared logic decides when a new tuft can grow. This component chooses its type and its position.</summary>
public sealed class GameSceneGrass : WorldComponent<GameSceneGrass>
{
    static readonly Lkey CollectGrass = "Grass grows wild on your farm. Let me show you where!";
    static readonly Lkey NoGrass = "Grass grows wild on your farm. You have cut it all; the next tuft needs a little time.";

    /// <summary>The number of random positions that are tried for a new tuft.</summary>
    const int Tries = 1000;

    /// <summary>How long no grass grows after the game was paused.</summary>
    static readonly Duration AfterPause = Duration.Seconds(10);

    readonly Dictionary<SceneId, GrassEntityBehaviour> _entities = [];
    readonly HashSet<SceneId> _spawnQueue = [];
    readonly List<RectF> _hidden = [];
    readonly NestedLock _spawning = new();
    Timer? _timer;
    bool _isPaused;
    Timestamp _unpauseTime;

    public IReadOnlyCollection<GrassEntityBehaviour> Entities => _entities.Values;

    public static bool CanHaveMore => Grass.InstanceReadonly.entities.Count < GrassData.Instance!.maxCount.GetAtLevel(Inventory.InstanceReadonly.level);

    public static Timestamp SpawnTime => Grass.InstanceReadonly.spawnTime;

    public void RegisterEntity(GrassEntityBehaviour tuft) => _entities[tuft.SceneId] = tuft;

    public void UnregisterEntity(GrassEntityBehaviour tuft)
    {
        if (_entities.GetValueOrDefault(tuft.SceneId) == tuft)
            _entities.Remove(tuft.SceneId);
    }

    /// <summary>Returns the tufts under an entity that the player is placing. They stay visible until the request has removed them from the profile.</summary>
    public SceneId[] GetGrassUnder(PlayerEntityBehaviour entity) =>
    [.. entity.RectInt.Cells.Select(cell => HomeSceneGrid.Get(Scene)?.GetEntity(cell.x, cell.y))
        .OfType<GrassEntityBehaviour>()
        .Distinct()
        .Select(tuft => tuft.SceneId)];

    /// <summary>Tells the player that grass grows on the farm, and offers to show a tuft if there is one.</summary>
    public async Task ShowGrassTutorial()
    {
        bool isAny = _entities.Count > 0;
        var answer = await MessageBoxPopup.ShowOk(
            isAny ? CollectGrass : NoGrass,
            isAny ? GlobalKeys.Show : GlobalKeys.Ok,
            GlobalConfigs.Instance.items.grass!.caption);
        if (answer == MessageBoxPopup.ButtonIds.Ok && !IsDestroyed && _entities.Count > 0)
            await ShowEntityTutorial.Start(_entities.Values.First());
    }

    /// <summary>Returns where a tuft is drawn, in farm cells. This is slightly beside the centre of its cells, so that the tufts don't form rows.</summary>
    public Vector2 GetViewPosition(GrassEntityData data, Vector2Int cell)
    {
        var corner = cell.ToVector2();
        if (GameScenePlayerMap.Get(Scene)?.GetExpansion(corner) is not { } land)
            return default;
        var size = new Vector2(data.sizeX, data.sizeY);
        var away = new Vector3(corner - land.Rect.ToFloatRect().Center, 0).Normalized();
        return corner + size * (new Vector2(.5f) + new Vector2(cell.x % 2 == 0 ? away.X : -away.X, cell.y % 2 == 0 ? away.Y : -away.Y) / 6);
    }

    /// <summary>Adds and removes tufts until the scene shows exactly those in the profile.</summary>
    public void ShowGrass()
    {
        var grown = Grass.InstanceReadonly.entities;
        foreach (var (id, tuft) in grown)
            if (!_entities.ContainsKey(id) && !_spawnQueue.Contains(id))
                AddToSpawnQueue(id, tuft).Forget();
        foreach (var tuft in _entities.Values.Where(tuft => !grown.ContainsKey(tuft.SceneId)).ToArray())
            tuft.RemoveFromClient();
    }

    protected override async Task OnLoadScene()
    {
        // Waits for the farm, because tufts occupy cells of its grid, and their positions depend on the land.
        await GameScenePlayerMap.GetAsync(this, Scene);
        await Task.WhenAll(Grass.InstanceReadonly.entities.ToArray().Select(tuft => SpawnEntity(tuft.Key, tuft.Value)));
    }

    public override void WorldLoaded()
    {
        Own(Grass.Follow(OnGrassChanged));
        var subscriber = new ClientProfile.ModulesSubscriber(TryStartTimer).To<Inventory>().To<PlayerMap>().To<Expansions>().Subscribe();
        Own(subscriber.Unsubscribe);
        Own(App.PauseChanged.Follow(OnPause));
        Own(() => _timer?.Stop());
    }

    void OnPause(bool paused) => (_isPaused, _unpauseTime) = (paused, Timestamp.Now + AfterPause);

    void OnGrassChanged()
    {
        ShowGrass();
        TryStartTimer();
    }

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

    void TryStartTimer()
    {
        if (CanHaveMore)
            Timer.SetTimeout(ref _timer, () => OnTimerTimeout().Forget(), SpawnTime);
    }

    /// <summary>Adds a tuft if one can grow now. If there is no position for it, the next attempt follows only after a change of the profile.</summary>
    async Task OnTimerTimeout()
    {
        // While the player moves an entity, its old cells look free. The player can cancel, so no grass may grow there.
        bool isPaused = _isPaused || MainScreen.Instance?.IsEditing == true;
        if (isPaused || !_unpauseTime.Passed)
        {
            _timer = Timer.SetTimeout(() => OnTimerTimeout().Forget(), isPaused ? AfterPause : _unpauseTime.TimeLeft);
            return;
        }
        if (_spawning.Locked || !SpawnTime.Passed || !CanHaveMore)
            return;
        var kind = Random.Shared.GetItems(GrassData.Instance!.entities, 1)[0];
        if (!TryGetPosition(kind, out var cell))
            return;
        using var busy = _spawning.Lock();
        await new Grass.Spawn { data = kind, x = cell.x, y = cell.y };
    }

    bool TryGetPosition(GrassEntityData kind, out Vector2Int cell)
    {
        cell = default;
        if (Expansions.InstanceReadonly.UnlockedExpansions.ToArray() is not { Length: > 0 } open)
            return false;
        FindHiddenGround();
        for (int i = 0; i < Tries; i++)
        {
            var area = GlobalConfigs.Instance.homeScene.expansions[(int)open[Random.Shared.Next(open.Length)]].rect;
            cell = new(Random.Shared.Next(area.x, area.xMax), Random.Shared.Next(area.y, area.yMax));
            if (CanPlace(kind, cell))
                return true;
        }
        return false;
    }

    bool CanPlace(GrassEntityData kind, Vector2Int cell) =>
        HomeSceneGrid.Get(Scene)?.CellTest(new RectInt(cell.x, cell.y, (int)kind.sizeX, (int)kind.sizeY), HomeSceneGrid.Flags.FarmFree) == true
        && !AnyEntityOverlaps(kind, cell);

    /// <summary>Returns whether an entity would hide grass in this cell, so that the player couldn't find it.</summary>
    bool AnyEntityOverlaps(GrassEntityData kind, Vector2Int cell)
    {
        var position = GetViewPosition(kind, cell);
        return _hidden.Exists(ground => ground.Contains(position));
    }

    /// <summary>Collects the parts of the ground that entities cover or hide. Taller entities hide more of the ground behind them.</summary>
    void FindHiddenGround()
    {
        _hidden.Clear();
        foreach (var entity in GameScenePlayerMap.Get(Scene)?.PlayerEntities ?? [])
        {
            var (ground, height) = (entity.RectInt.ToFloatRect(), entity.Data.height);
            _hidden.Add(new(ground.X - height, ground.Y - height, ground.Width + height, ground.Height + height));
        }
    }
}
