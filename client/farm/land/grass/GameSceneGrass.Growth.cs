using Corvane.Gui.Shell;

namespace Corvane.Farm;

// Lets new tufts of grass grow, one after another. The profile says when the next one can grow, and GameSceneGrass.Positions.cs where.
public sealed partial class GameSceneGrass
{
    /// <summary>The time without growth after a minimised window was restored, and between two attempts while the player prevents the growth.</summary>
    static readonly Duration AfterPause = Duration.Seconds(10), RetryTime = Duration.Seconds(10);

    readonly NestedLock _spawning = new();

    Timer? _timer;

    /// <summary>The time from which grass can grow again after a pause, or <see cref="Timestamp.Maximum"/> while the window is minimised.</summary>
    Timestamp _unpauseTime;

    void StartGrowth()
    {
        Own(App.PauseChanged.Follow(paused => _unpauseTime = paused ? Timestamp.Maximum : Timestamp.Now + AfterPause));
        // Changes of these modules can give the next tuft another time, or room. The first call follows immediately.
        var changes = new ClientProfile.ModulesSubscriber(TryStartTimer).To<Grass>().To<Inventory>().To<PlayerMap>().To<Expansions>();
        Own(changes.Subscribe().Unsubscribe);
        Own(() => _timer?.Stop());
    }

    /// <summary>Waits for the time at which the next tuft can grow. Does nothing if there are already as many tufts as possible.</summary>
    void TryStartTimer()
    {
        if (CanHaveMore)
            Timer.SetTimeout(ref _timer, () => OnTimerTimeout().Forget(), SpawnTime);
    }

    /// <summary>Lets the next tuft grow, or tries again later if the player prevents that.</summary>
    async Task OnTimerTimeout()
    {
        var allowed = GetAllowedTime();
        if (!allowed.Passed)
            Timer.SetTimeout(ref _timer, () => OnTimerTimeout().Forget(), allowed);
        // The profile may have changed since the timer was started.
        else if (!_spawning.Locked && SpawnTime.Passed && CanHaveMore)
            await Grow();
    }

    /// <summary>Returns the time from which the player's actions allow grass to grow, or the time of the next attempt if that isn't known yet.</summary>
    Timestamp GetAllowedTime()
    {
        bool isMinimised = _unpauseTime.IsMaximum;
        // While the player moves an entity, its old cells look free. The player can cancel, so no grass may grow there.
        bool isEditing = MainScreen.Instance?.IsEditing == true;
        return isMinimised || isEditing ? Timestamp.Now + RetryTime : _unpauseTime;
    }

    /// <summary>Adds a tuft of a random kind. If there is no position for it, the next attempt follows only after a change of the profile.</summary>
    async Task Grow()
    {
        var kind = GrassData.Instance!.entities.GetVornRandomElement();
        if (TryGetPosition(kind) is not { } cell)
            return;
        using var busy = _spawning.Lock();
        await new Grass.Spawn { data = kind, x = cell.x, y = cell.y };
    }
}
