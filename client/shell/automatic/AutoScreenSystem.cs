using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Opens screens by itself, one after the other, when there is something to tell.</summary>
/// <remarks>It is asked whenever that may be so, and does nothing while it is locked or already at work.</remarks>
public static partial class AutoScreenSystem
{
    /// <summary>They outlive a restart: what asked for one may be the reason for it.</summary>
    static readonly List<IAutoScreenJob> Jobs = [];

    static readonly PerRun<Turn> Run = new(BeginTurn);

    /// <summary>Screens whose request was refused in this run. That ends it, and would end the next one, too.</summary>
    static List<AutoScreen> s_refused = [];

    /// <summary>Nothing more opens by itself for now.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;

    public static bool InProgress => Run.Value.IsTaken;

    /// <summary>Only the counters are open.</summary>
    public static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    /// <summary>The game still loads, the player is being taught, or has something of the farm in hand. All of them ask again when they end.</summary>
    static bool IsPlayerBusy => !Initialization.Initialized || TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Nothing opens by itself until the lock is released.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    /// <param name="job">What is to be shown.</param>
    /// <param name="checkRepeat">Not if the same is waiting already.</param>
    public static void AddJob(IAutoScreenJob job, bool checkRepeat = false)
    {
        if (!checkRepeat || !Jobs.Contains(job))
            Jobs.Add(job);
    }

    /// <inheritdoc cref="AddJob"/>
    public static void AddJobAndTryShow(IAutoScreenJob job, bool checkRepeat = false)
    {
        AddJob(job, checkRepeat);
        TryShowScreens().Forget();
    }

    public static async Task TryShowScreens()
    {
        var (run, turn) = (GameRun.Current, Run.Value);
        turn.IsAsked = true;
        if (turn.IsTaken || IsPlayerBusy)
            return;
        // What needs no screen can be told on the way.
        if (turn.Locked || ScreenController.Instance.IsNavigating)
            EventManager.Instance.Dispatch(new Complete());
        if (turn.Locked)
            return;
        turn.IsTaken = true;
        try
        {
            while (await MayShow(run) && TryShowScreen() is { } shown)
                await shown;
            if (!run.IsOver)
            {
                TryStartTutorial();
                QuestSystem.UpdateCompleteStatus();
            }
        }
        finally
        {
            (turn.IsTaken, turn.HadEnough) = (false, false);
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    /// <summary>Shows some of it when the player could be shown anything.</summary>
    /// <param name="show">Ends when all of it was seen, and tells whether that was anything: then the rest has its turn.</param>
    public static async Task TryShowOnly(Func<GameRun, Task<bool>> show)
    {
        var (run, turn) = (GameRun.Current, Run.Value);
        if (turn.IsTaken || turn.Locked || ScreenController.Instance.IsNavigating || IsPlayerBusy || !IsMainScreen)
            return;
        (turn.IsTaken, turn.IsAsked) = (true, false);
        bool wasShown;
        try
        {
            wasShown = await show(run);
        }
        finally
        {
            turn.IsTaken = false;
        }
        if (run.IsOver)
            return;
        // Something else may have come up meanwhile, and won't ask again.
        if (wasShown || turn.IsAsked)
            TryShowScreens().Forget();
        else
            EventManager.Instance.Dispatch(new Complete());
    }

    /// <summary>Opens the most urgent screen.</summary>
    /// <returns>Ends with it; null when there is nothing to tell.</returns>
    public static Task? TryShowScreen()
    {
        foreach (var screen in Features.All<AutoScreen>())
        {
            if (!screen.OverScreens && !IsMainScreen || !screen.DuringTutorials && TutorialSystem.active || screen.CanWait && Run.Value.HadEnough || TryShow(screen) is not { } shown)
                continue;
            Run.Value.HadEnough |= screen.IsEnough;
            return shown;
        }
        // Nobody knows what a job does: if it taught something itself, each would wait for the other.
        return IsMainScreen && !TutorialSystem.active ? RunJob() : null;
    }

    /// <summary>Opens one of them before its turn.</summary>
    /// <param name="tryShow">Its <see cref="AutoScreen.TryShow"/>.</param>
    /// <inheritdoc cref="TryShowScreen"/>
    public static Task? TryShow(Func<Task?> tryShow) => TryShow(Features.All<AutoScreen>().First(screen => screen.TryShow == tryShow));

    static Task? TryShow(AutoScreen screen) => Run.Value.LeftOut.Contains(screen) || screen.TryShow() is not { } shown ? null : Watch(screen, shown);

    static async Task Watch(AutoScreen screen, Task shown)
    {
        try
        {
            await shown;
        }
        catch (Exception) when (Connection.Current is { HasRefused: true })
        {
            s_refused.Add(screen);
            Log.Error($"The next run does without the automatic screen {screen.Order}: its request was refused.");
            throw;
        }
    }

    static Turn BeginTurn()
    {
        var turn = new Turn(s_refused);
        s_refused = [];
        return turn;
    }

    /// <summary>A closing screen goes first, the last reward shall be seen to arrive, and nothing comes between the player and what they drag. A login may bring other news.</summary>
    static async Task<bool> MayShow(GameRun run)
    {
        do
            await 0f;
        while (ScreenController.Instance is { InTransition: true } or { IsNavigating: true } || DropSystem.Active || WorldController.Touch != null || Connection.Current is { CurrentState: not GameConnection.State.Ready });
        return !run.IsOver && !Locked && !IsPlayerBusy;
    }

    /// <summary>Of those with the same priority, the one that has waited longest.</summary>
    static Task? RunJob()
    {
        if (Jobs.Where(job => job.CanProcess()).MinBy(job => job.Priority) is not { } next)
            return null;
        Jobs.Remove(next);
        return next.Process();
    }

    sealed class Turn(IReadOnlyList<AutoScreen> leftOut) : NestedLock
    {
        /// <summary>Those that ended the last run.</summary>
        public IReadOnlyList<AutoScreen> LeftOut => leftOut;

        /// <summary>Screens are being opened already.</summary>
        public bool IsTaken { get; set; }

        /// <summary>Somebody has something to show.</summary>
        public bool IsAsked { get; set; }

        /// <summary>Something was shown after which other things wait.</summary>
        public bool HadEnough { get; set; }
    }
}
