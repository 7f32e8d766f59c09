using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Opens screens automatically, one after the other, such as chests, new levels and offers. Afterwards, starts tutorials.</summary>
/// <remarks>Call <see cref="TryShowScreens"/> whenever there may be something to show. It does nothing while the system is locked or busy.</remarks>
public static partial class AutoScreenSystem
{
    /// <summary>The jobs that haven't run yet. They survive a restart, because a link into the game adds a job and then restarts the game.</summary>
    static readonly List<IAutoScreenJob> Jobs = [];

    static readonly PerRun<RunState> Run = new(BeginState);

    /// <summary>The screens whose refused requests have ended the run. They stay closed in the next run, so that it doesn't end the same way.</summary>
    static List<AutoScreen> s_refused = [];

    /// <summary>The event that is dispatched when no more screens open automatically for now.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;

    public static bool InProgress => Run.Value.IsShowing;

    /// <summary>Whether the main screen is open, without another screen above it.</summary>
    public static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    /// <summary>Whether the game is loading, a tutorial runs or the player edits the farm. <see cref="TryShowScreens"/> is called again afterwards.</summary>
    static bool IsPlayerBusy => !Initialization.Initialized || TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Prevents screens from opening automatically until the result is disposed.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    /// <summary>Adds a job. It runs after the next call of <see cref="TryShowScreens"/>, when no screen is waiting to be shown.</summary>
    public static void AddJob(IAutoScreenJob job, bool checkRepeat = false)
    {
        if (!checkRepeat || !Jobs.Contains(job))
            Jobs.Add(job);
    }

    /// <summary>Adds a job and runs it immediately, unless something else has to be shown first.</summary>
    /// <inheritdoc cref="AddJob"/>
    public static void AddJobAndTryShow(IAutoScreenJob job, bool checkRepeat = false)
    {
        AddJob(job, checkRepeat);
        TryShowScreens().Forget();
    }

    public static async Task TryShowScreens()
    {
        var (run, state) = (GameRun.Current, Run.Value);
        state.IsRequested = true;
        if (state.IsShowing || IsPlayerBusy)
            return;
        // No screen can open automatically at the moment, but the popups of new quests may appear. They wait for this event.
        if (state.Locked || ScreenController.Instance.IsNavigating)
            EventManager.Instance.Dispatch(new Complete());
        if (state.Locked)
            return;
        state.IsShowing = true;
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
            (state.IsShowing, state.HasShownDemanding) = (false, false);
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    /// <summary>Lets the caller open screens of its own, such as offers, if the player isn't busy and only the main screen is open.</summary>
    /// <param name="show">Opens the screens and completes when they close. Returns whether any opened. If so, <see cref="TryShowScreens"/> follows.</param>
    public static async Task TryShowOnly(Func<GameRun, Task<bool>> show)
    {
        var (run, state) = (GameRun.Current, Run.Value);
        if (state.IsShowing || state.Locked || ScreenController.Instance.IsNavigating || IsPlayerBusy || !IsMainScreen)
            return;
        (state.IsShowing, state.IsRequested) = (true, false);
        bool wasShown;
        using (new Finally(() => state.IsShowing = false))
            wasShown = await show(run);
        if (run.IsOver)
            return;
        // TryShowScreens does nothing while this method runs. If it was called in the meantime, the call is repeated here.
        if (wasShown || state.IsRequested)
            TryShowScreens().Forget();
        else
            EventManager.Instance.Dispatch(new Complete());
    }

    /// <summary>Opens the most urgent screen that is due, otherwise runs an <see cref="IAutoScreenJob"/>. Does nothing while the system is locked.</summary>
    /// <returns>A task that completes when the screen has closed, or null if there is nothing to show.</returns>
    public static Task? TryShowScreen()
    {
        if (Locked)
            return null;
        foreach (var screen in Features.All<AutoScreen>())
        {
            if (!screen.OverScreens && !IsMainScreen
                || !screen.DuringTutorials && TutorialSystem.active
                || screen.CanWait && Run.Value.HasShownDemanding
                || TryShow(screen) is not { } shown)
                continue;
            Run.Value.HasShownDemanding |= screen.IsDemanding;
            return shown;
        }
        // Don't run jobs during a tutorial. If a job started a second tutorial, the two tutorials would wait for each other.
        return IsMainScreen && !TutorialSystem.active ? RunJob() : null;
    }

    /// <summary>Opens one of the registered screens without regard to its order.</summary>
    /// <param name="tryShow">The function that was registered as <see cref="AutoScreen.TryShow"/>.</param>
    /// <inheritdoc cref="TryShowScreen"/>
    public static Task? TryShow(Func<Task?> tryShow) => TryShow(Features.All<AutoScreen>().First(screen => screen.TryShow == tryShow));

    static Task? TryShow(AutoScreen screen) => Run.Value.Refused.Contains(screen) || screen.TryShow() is not { } shown ? null : Watch(screen, shown);

    static async Task Watch(AutoScreen screen, Task shown)
    {
        try
        {
            await shown;
        }
        catch (Exception) when (Connection.Current is { HasRefused: true })
        {
            s_refused.Add(screen);
            Log.Error($"The request of the automatic screen {screen.Order} was refused. The screen stays closed in the next run.");
            throw;
        }
    }

    static RunState BeginState()
    {
        var state = new RunState(s_refused);
        s_refused = [];
        return state;
    }

    /// <summary>Waits until no screen moves, no reward flies, the player presses nothing and is logged in. Then returns whether a screen may open.</summary>
    static async Task<bool> MayShow(GameRun run)
    {
        do
            await 0f;
        while (ScreenController.Instance is { InTransition: true } or { IsNavigating: true }
            || DropSystem.Active
            || WorldController.Touch != null
            || Connection.Current is { CurrentState: not GameConnection.State.Ready });
        return !run.IsOver && !Locked && !IsPlayerBusy;
    }

    /// <summary>Runs the most urgent job that is ready. If several have the same priority, the oldest runs first. Returns null if no job is ready.</summary>
    static Task? RunJob()
    {
        if (Jobs.Where(job => job.CanProcess()).MinBy(job => job.Priority) is not { } next)
            return null;
        Jobs.Remove(next);
        return next.Process();
    }

    sealed class RunState(IReadOnlyList<AutoScreen> refused) : NestedLock
    {
        /// <summary>The screens that stay closed in this run, because the last run ended when their request was refused.</summary>
        public IReadOnlyList<AutoScreen> Refused => refused;

        public bool IsShowing { get; set; }

        /// <summary>Whether <see cref="TryShowScreens"/> was called while <see cref="TryShowOnly"/> was running. The call is repeated afterwards.</summary>
        public bool IsRequested { get; set; }

        /// <summary>Whether a screen with <see cref="AutoScreen.IsDemanding"/> was shown, so that screens with <see cref="AutoScreen.CanWait"/> wait.</summary>
        public bool HasShownDemanding { get; set; }
    }
}
