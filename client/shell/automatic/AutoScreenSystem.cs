using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Opens screens automatically, one after the other, such as chests, new levels and offers. Afterwards, starts tutorials.</summary>
/// <remarks>Call <see cref="TryShowScreens"/> whenever there may be something to show. Features register the screens as <see cref="AutoScreen"/>.
/// AutoScreenSystem.Choice.cs decides which of them opens next, and AutoScreenSystem.Tutorials.cs starts the tutorials.</remarks>
public static partial class AutoScreenSystem
{
    static readonly PerRun<RunState> Run = new(() => new(), end: state => s_refusedBefore = state.Refused);

    /// <summary>The screens that ended the last run, because their requests were refused. They stay closed, so that it doesn't happen again.</summary>
    static IReadOnlyList<AutoScreen> s_refusedBefore = [];

    /// <summary>The event after which new quests can be announced, because no screen opens automatically for now.</summary>
    /// <remarks>Also dispatched at the start of <see cref="TryShowScreens"/> if the system is locked or the game takes the player to another screen.</remarks>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;
    public static bool InProgress => Run.Value.IsShowing;

    /// <summary>Whether the main screen is open, without another screen above it.</summary>
    public static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    /// <summary>Whether the game is loading, a tutorial runs or the player edits the farm. <see cref="TryShowScreens"/> is called again afterwards.</summary>
    static bool IsPlayerBusy => !Initialization.Initialized || TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Prevents screens from opening automatically until the result is disposed. Then call <see cref="TryShowScreens"/>.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    /// <summary>Opens all screens that are due, and then tries to start a tutorial. Opens nothing while the system is locked or the player is busy.</summary>
    public static async Task TryShowScreens()
    {
        var (run, state) = (GameRun.Current, Run.Value);
        state.Requests++;
        if (state.IsShowing || IsPlayerBusy)
            return;
        bool isLocked = state.Locked;
        // While the game takes the player to another screen, ShowAll only waits, so new quests can be announced first.
        if (isLocked || ScreenController.Instance.IsNavigating)
            EventManager.Instance.Dispatch(new Complete());
        if (!isLocked)
            await ShowAll(run, state);
    }

    /// <summary>Lets the caller open screens of its own, such as offers, if the player isn't busy and only the main screen is open.</summary>
    /// <param name="show">Opens the screens and completes when they close. Returns whether any opened. If so, <see cref="TryShowScreens"/> follows.</param>
    public static async Task TryShowOnly(Func<GameRun, Task<bool>> show)
    {
        var (run, state) = (GameRun.Current, Run.Value);
        if (state.IsShowing || state.Locked || ScreenController.Instance.IsNavigating || IsPlayerBusy || !IsMainScreen)
            return;
        int requestsBefore = state.Requests;
        bool wasShown;
        state.IsShowing = true;
        using (new Finally(() => state.IsShowing = false))
            wasShown = await show(run);
        if (run.IsOver)
            return;
        bool wasRequested = state.Requests > requestsBefore;
        if (wasShown || wasRequested)
            TryShowScreens().Forget();
        else
            EventManager.Instance.Dispatch(new Complete());
    }

    /// <summary>Opens one screen after the other, until none can open. Then tries to start a tutorial.</summary>
    static async Task ShowAll(GameRun run, RunState state)
    {
        state.IsShowing = true;
        try
        {
            while (true)
            {
                bool canShow = await WaitForTurn(run);
                var shown = canShow ? TryShowScreen() : null;
                if (shown == null)
                    break;
                await shown;
            }
            if (!run.IsOver)
            {
                TryStartTutorial();
                QuestSystem.UpdateCompleteStatus();
            }
        }
        finally
        {
            state.IsShowing = false;
            state.HasShownDemanding = false;
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    /// <summary>Waits for the next frame, and then until no screen moves, no reward flies, the player presses nothing and is logged in.</summary>
    /// <returns>Whether a screen may open now. False if the game has restarted or the player is busy.</returns>
    static async Task<bool> WaitForTurn(GameRun run)
    {
        await 0f; // Unlike Wait.NextFrame, this pauses while the game is frozen.
        await Await.While(() => ScreenController.Instance is { InTransition: true } or { IsNavigating: true }
            || DropSystem.Active
            || WorldController.Touch != null
            || Connection.Current is { CurrentState: not GameConnection.State.Ready });
        return !run.IsOver && !IsPlayerBusy;
    }

    sealed class RunState : NestedLock
    {
        /// <summary>Whether <see cref="TryShowScreens"/> or <see cref="TryShowOnly"/> is running. Only one of them runs at a time.</summary>
        public bool IsShowing { get; set; }

        /// <summary>The number of calls of <see cref="TryShowScreens"/>. If it rises during <see cref="TryShowOnly"/>, another call follows.</summary>
        public int Requests { get; set; }

        /// <summary>Whether a screen with <see cref="AutoScreen.IsDemanding"/> was shown, so that screens with <see cref="AutoScreen.CanWait"/> wait.</summary>
        public bool HasShownDemanding { get; set; }

        /// <summary>The screens that end this run, because their requests were refused.</summary>
        public List<AutoScreen> Refused { get; } = [];
    }
}
