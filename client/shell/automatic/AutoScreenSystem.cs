using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Opens screens automatically, one after the other, such as chests, new levels and offers. Afterwards, starts tutorials.</summary>
/// <remarks>Call <see cref="TryShowScreens"/> whenever there may be something to show. Features register the screens as <see cref="AutoScreen"/>.</remarks>
public static partial class AutoScreenSystem
{
    static readonly PerRun<RunState> Run = new(() => new(), end: state => s_refusedBefore = state.Refused);

    /// <summary>The screens whose refused requests have ended the last run. They stay closed in this run, so that it doesn't end the same way.</summary>
    static IReadOnlyList<AutoScreen> s_refusedBefore = [];

    /// <summary>The event that is dispatched when no more screens open automatically for now, so that new quests can be announced.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;
    public static bool InProgress => Run.Value.IsShowing;

    /// <summary>Whether the main screen is open, without another screen above it.</summary>
    public static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    /// <summary>Whether the game is loading, a tutorial runs or the player edits the farm. <see cref="TryShowScreens"/> is called again afterwards.</summary>
    static bool IsPlayerBusy => !Initialization.Initialized || TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Prevents screens from opening automatically until the result is disposed.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    /// <summary>Opens all screens that are due, and then tries to start a tutorial. Does nothing while the system is locked or the player is busy.</summary>
    public static async Task TryShowScreens()
    {
        var (run, state) = (GameRun.Current, Run.Value);
        state.IsRequested = true;
        if (state.IsShowing || IsPlayerBusy)
            return;
        if (state.Locked)
        {
            EventManager.Instance.Dispatch(new Complete());
            return;
        }
        // If the game is taking the player to another screen, ShowAll first waits for the end of that. New quests can be announced before.
        if (ScreenController.Instance.IsNavigating)
            EventManager.Instance.Dispatch(new Complete());
        state.IsShowing = true;
        try
        {
            await ShowAll(run);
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
        if (wasShown || state.IsRequested)
            TryShowScreens().Forget();
        else
            EventManager.Instance.Dispatch(new Complete());
    }

    /// <summary>Opens one screen after the other, until there is nothing more to show, the system is locked or the player is busy.</summary>
    static async Task ShowAll(GameRun run)
    {
        while (true)
        {
            await WaitUntilIdle();
            bool mayShow = !run.IsOver && !Locked && !IsPlayerBusy;
            var shown = mayShow ? TryShowScreen() : null;
            if (shown == null)
                return;
            await shown;
        }
    }

    /// <summary>Waits for the next frame, and then until no screen moves, no reward flies, the player presses nothing and is logged in.</summary>
    static async Task WaitUntilIdle()
    {
        await 0f;
        await Await.While(() => ScreenController.Instance is { InTransition: true } or { IsNavigating: true }
            || DropSystem.Active
            || WorldController.Touch != null
            || Connection.Current is { CurrentState: not GameConnection.State.Ready });
    }

    sealed class RunState : NestedLock
    {
        /// <summary>Whether <see cref="TryShowScreens"/> or <see cref="TryShowOnly"/> is running. Only one of them runs at a time.</summary>
        public bool IsShowing { get; set; }

        /// <summary>Whether <see cref="TryShowScreens"/> was called since <see cref="TryShowOnly"/> began, which then repeats the call at its end.</summary>
        public bool IsRequested { get; set; }

        /// <summary>Whether a screen with <see cref="AutoScreen.IsDemanding"/> was shown, so that screens with <see cref="AutoScreen.CanWait"/> wait.</summary>
        public bool HasShownDemanding { get; set; }

        /// <summary>The screens whose requests were refused in this run.</summary>
        public List<AutoScreen> Refused { get; } = [];
    }
}
