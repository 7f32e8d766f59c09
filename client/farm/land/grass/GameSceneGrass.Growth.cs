using Corvane.Gui.Shell;

namespace Corvane.Farm;

// Lets new tufts of grass grow at random positions on open land. The shared logic decides how many there can be, and when one can grow.
public sealed partial class GameSceneGrass
{
    /// <summary>The number of random positions that are tried for a new tuft.</summary>
    const int Tries = 1000;

    /// <summary>How long no grass grows after the window was minimised, and the time between two attempts while something prevents the growth.</summary>
    static readonly Duration AfterPause = Duration.Seconds(10), RetryTime = Duration.Seconds(10);

    /// <summary>Locked while the request for a new tuft is running.</summary>
    readonly NestedLock _spawning = new();

    Timer? _timer;

    /// <summary>The time from which grass can grow again after a pause, or <see cref="Timestamp.Maximum"/> while the window is minimised.</summary>
    Timestamp _unpauseTime;

    void StartGrowth()
    {
        Own(Grass.Follow(TryStartTimer));
        var subscriber = new ClientProfile.ModulesSubscriber(TryStartTimer).To<Inventory>().To<PlayerMap>().To<Expansions>().Subscribe();
        Own(subscriber.Unsubscribe);
        Own(App.PauseChanged.Follow(paused => _unpauseTime = paused ? Timestamp.Maximum : Timestamp.Now + AfterPause));
        Own(() => _timer?.Stop());
    }

    /// <summary>Starts to wait for the next tuft. Called after each change that can give it time or room to grow.</summary>
    void TryStartTimer()
    {
        if (CanHaveMore)
            Timer.SetTimeout(ref _timer, () => OnTimerTimeout().Forget(), SpawnTime);
    }

    /// <summary>Adds a tuft if one can grow now. If there is no position for it, the next attempt follows only after a change of the profile.</summary>
    async Task OnTimerTimeout()
    {
        bool isMinimised = _unpauseTime.IsMaximum;
        // While the player moves an entity, its old cells look free. The player can cancel, so no grass may grow there.
        bool isEditing = MainScreen.Instance?.IsEditing == true;
        var delay = isMinimised || isEditing ? RetryTime : _unpauseTime.TimeLeft;
        if (delay > 0)
        {
            _timer = Timer.SetTimeout(() => OnTimerTimeout().Forget(), delay);
            return;
        }
        if (_spawning.Locked || !SpawnTime.Passed || !CanHaveMore)
            return;
        var kind = GrassData.Instance!.entities.GetVornRandomElement();
        if (!TryGetPosition(kind, out var cell))
            return;
        using var busy = _spawning.Lock();
        await new Grass.Spawn { data = kind, x = cell.x, y = cell.y };
    }

    /// <summary>Chooses a random position where the tuft has room and is visible. Returns false if none was found.</summary>
    bool TryGetPosition(GrassEntityData kind, out Vector2Int cell)
    {
        ExpansionId[] open = [.. Expansions.InstanceReadonly.UnlockedExpansions];
        RectF[] hidden = [.. FindHiddenGround()];
        cell = default;
        for (int i = 0; i < Tries; i++)
        {
            // Each piece of land has the same chance, whatever its size.
            var area = GlobalConfigs.Instance.homeScene.expansions[(int)open.GetVornRandomElement()].rect;
            cell = new(Random.Shared.Next(area.x, area.xMax), Random.Shared.Next(area.y, area.yMax));
            if (CanPlace(kind, cell) && !AnyEntityOverlaps(kind, cell, hidden))
                return true;
        }
        return false;
    }

    /// <summary>Returns whether all cells of a tuft are free and on open land.</summary>
    bool CanPlace(GrassEntityData kind, Vector2Int cell) =>
        HomeSceneGrid.Get(Scene)?.CellTest(new RectInt(cell.x, cell.y, (int)kind.sizeX, (int)kind.sizeY), HomeSceneGrid.Flags.FarmFree) == true;

    /// <summary>Returns whether an entity would hide the tuft, so that the player couldn't find it.</summary>
    bool AnyEntityOverlaps(GrassEntityData kind, Vector2Int cell, RectF[] hidden)
    {
        var position = GetViewPosition(kind, cell);
        return Array.Exists(hidden, ground => ground.Contains(position));
    }

    /// <summary>Returns the parts of the ground that entities cover or hide. Tall ones hide the ground behind them, where the coordinates are lower.</summary>
    IEnumerable<RectF> FindHiddenGround() =>
        from entity in GameScenePlayerMap.Get(Scene)?.PlayerEntities ?? []
        let ground = entity.RectInt.ToFloatRect()
        let height = entity.Data.height
        select new RectF(ground.X - height, ground.Y - height, ground.Width + height, ground.Height + height);
}
