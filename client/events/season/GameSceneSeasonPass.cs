using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

/// <summary>Starts a season as soon as the player can take part in one, and runs its services until it ends.</summary>
/// <remarks>
/// The other parts of this class: GameSceneSeasonPass.Screens.cs opens the season's screens. GameSceneSeasonPass.AutoScreens.cs decides when that happens
/// automatically (<see cref="RemindOfDailyTasks"/>). GameSceneSeasonPass.News.cs notices new stages (<see cref="StartWatching"/>).
/// GameSceneSeasonPass.Counters.cs counts what the player can collect. GameSceneSeasonPass.End.cs ends a season (<see cref="GiveFinalAwards"/>).
/// </remarks>
public sealed partial class GameSceneSeasonPass : WorldComponent<GameSceneSeasonPass>
{
    readonly SeasonPassBaseController[] _controllers =
        [new SeasonPassDailyQuestController(), new SeasonPassLongTermQuestController(), new SeasonPassBuyPointController()];

    /// <summary>Seasons that can't start yet, and what they wait for.</summary>
    readonly Dictionary<SeasonPassData, IAwaitable> _awaitableByData = new(GameItemComparer.Default);

    /// <summary>Locked while the server starts or ends a season, so that nothing else does so and its screens don't open automatically.</summary>
    readonly NestedLock _changing = new();

    /// <summary>Ends the season when its time is over.</summary>
    Timer? _endTime;

    /// <summary>Raised when a new season has started.</summary>
    public readonly record struct Started : EventManager.IEvent;

    static SeasonPass Module => SeasonPass.InstanceReadonly;

    public override void WorldLoaded()
    {
        Own(CleanUp);
        Init().Forget();
    }

    /// <summary>Continues after the farm was loaded: ends a season whose time is over, goes on with a running one, or starts the next one.</summary>
    async Task Init()
    {
        RemindOfDailyTasks();
        bool isOver = Module.CanReceiveFinalAwards || Module.CanBeCompleted;
        if (isOver)
            await GiveFinalAwards();
        else if (Module.IsActive)
            OnStarted();
        // If the player must still see the end of a season, TryShowWindow shows it, and then starts the next season.
        if (FinishedData != null)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            await TryToStart();
    }

    /// <summary>Starts the first season whose requirements are met. If there is none, tries again when the requirements of one are met.</summary>
    async Task TryToStart()
    {
        if (Module.IsActive || _changing.Locked || IsDestroyed)
            return;
        var planned = GameData.All<SeasonPassData>().Where(season => season.enabled && season.NearestSchedule.id != ScheduleId.None);
        foreach (var season in planned)
        {
            var run = season.NearestSchedule.id;
            if (season.GetRequirement(run) is null)
            {
                await Start(season);
                return;
            }
            WaitFor(season, run);
        }
    }

    async Task Start(SeasonPassData season)
    {
        using (_changing.Lock())
            await new SeasonPass.Start { item = season, timezone = GameTime.timezone };
        EventManager.Instance.Dispatch(new Started());
        OnStarted();
    }

    /// <summary>Starts the services of a season that is running. Also called when the farm is loaded.</summary>
    void OnStarted()
    {
        Timer.SetTimeout(ref _endTime, () => OnTimeEnds().Forget(), Module.EndTime.IsNull ? null : Module.EndTime);
        foreach (var controller in _controllers)
            controller.Start();
        StartWatching();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Called when the farm is unloaded.</summary>
    void CleanUp()
    {
        _endTime?.Stop();
        StopWatching();
        foreach (var controller in _controllers)
            controller.Finish();
        foreach (var season in _awaitableByData.Keys.ToArray())
            StopWaiting(season);
    }

    /// <summary>Calls <see cref="TryToStart"/> again when the season's requirements are met. That does nothing while another season is running.</summary>
    void WaitFor(SeasonPassData season, ScheduleId run)
    {
        StopWaiting(season);
        var waiting = _awaitableByData[season] = Await.GetAwaiter(season, run);
        waiting.OnCompleted(OnPrerequisitesCompleted);
    }

    void StopWaiting(SeasonPassData season)
    {
        if (_awaitableByData.Remove(season, out var waiting))
            waiting.Cancel(OnPrerequisitesCompleted);
    }

    void OnPrerequisitesCompleted() => TryToStart().Forget();
}
