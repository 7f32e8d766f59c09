using System.Runtime.ExceptionServices;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>
/// Runs tutorials, one at a time. A tutorial is a method that awaits one <see cref="TutorialStep"/> after another:
/// <c>await TutorialSteps.AnyTap().ShowText(Hello, ted)</c>.
/// </summary>
/// <remarks>
/// Tutorials with a <see cref="TutorialId"/> are stored in the profile and wait for their turn. Others don't start while one is running.
/// This part runs both kinds. The parts Persisted, Completion and Locks store the progress, give the rewards and contain the waiting tutorials.
/// </remarks>
public static partial class TutorialSystem
{
    static readonly Task<Result> FailedTask = Task.FromResult(Result.Failed),
        PendingTask = Task.FromResult(Result.Pending),
        FinishedTask = Task.FromResult(Result.Finished);

    static Context? s_currentContext;

    /// <summary>The number of steps with a <see cref="TutorialStep.trackLabel"/> that the player has completed in the running tutorial.</summary>
    static int s_trackedStepIndex;

    public enum Result
    {
        Finished = 0,
        Failed = 1,
        Skipped = 2,

        /// <summary>The tutorial is already running or waiting to start.</summary>
        Pending = 3,
    }

    /// <summary>What a tutorial is about, for analytics. Only needed for tutorials without a <see cref="TutorialId"/>.</summary>
    public sealed record Context(ItemId id, LocationType location);

    /// <summary>Raised when a tutorial starts or has ended.</summary>
    public readonly record struct Changed(bool IsStart) : EventManager.IEvent;

    /// <summary>The current step of the running tutorial. Null between two steps and without a tutorial.</summary>
    public static TutorialStep? currentStep { get; private set; }

    public static bool active { get; private set; }

    /// <summary>Runs a short tutorial that isn't stored in the profile. Fails if another tutorial is running, or if tutorials are locked.</summary>
    /// <param name="throwOnException">Whether unexpected exceptions are passed to the caller. Otherwise, they are only logged.</param>
    /// <param name="excluded">A lock that the caller holds. It doesn't prevent this tutorial.</param>
    public static Task<Result> Start(Func<Task> tutorial, bool throwOnException = false, Context? context = null, LockInstance? excluded = null) =>
        IsActiveOrLock(excluded) ? FailedTask : Start(tutorial, throwOnException, tryStartPending: true, context);

    /// <summary>Skips the running tutorial. If it is between two steps, waits for the next one first.</summary>
    public static void Skip() => SkipWhenPossible().Forget();

    public static void SkipCurrentStep() => currentStep?.Abort(new SkipTutorialException());

    /// <summary>Ends the running tutorial because its subject no longer exists. It can start again later. Does nothing between two steps.</summary>
    public static void Cancel() => currentStep?.Abort(new ClearTutorialException());

    /// <summary>Returns whether the current step allows an event on an object in the world. Always true without a tutorial.</summary>
    public static bool CheckWorldEvents(TutorialStep.Event what, IDefaultTapHandler target) => currentStep?.CheckWorldEvents(what, target) != false;

    /// <summary>Returns whether the current step allows the use of a tool on an object in the world. Always true without a tutorial.</summary>
    public static bool CheckWorldRaycast<T>(T target) where T : class => currentStep?.CheckWorldRaycast(target) != false;

    /// <summary>Ends a tutorial because its subject no longer exists, and waits until it has ended. Does nothing if it isn't running.</summary>
    public static async Task Cancel(TutorialId id)
    {
        while (IsTutorialActive(id))
        {
            Cancel();
            await 0f;
        }
    }

    /// <summary>Resets the static state at the start of the game, since it may be left from an earlier game in the same process.</summary>
    public static void Init()
    {
        active = false;
        currentStep = null;
        s_currentContext = null;
        currentId = TutorialId.None;
        s_rewards = null;
        s_tokenSource = null;
        Locks.Clear();
        PendingQueue.Clear();
    }

    /// <summary>Ends the running tutorial and all waiting ones. Called before the game restarts.</summary>
    public static async Task Clear()
    {
        Locks.Clear();
        while (PendingQueue.TryDequeue(out var pending))
            pending.Fail();
        s_tokenSource?.Cancel();
        if (!active)
            return;
        // The tutorial may be waiting for a screen to close.
        ScreenController.Instance.CloseAllScreens().Forget();
        while (active)
        {
            Cancel();
            await 0f;
        }
    }

    internal static void ActivateStep(TutorialStep step)
    {
        if (currentStep != null)
        {
            step.Abort(new AbortTutorialException("Another tutorial step is currently active"));
            return;
        }
        currentStep = step;
        ScreenController.Instance.AcceptClicks();
    }

    internal static void DeactivateStep(TutorialStep step)
    {
        if (currentStep != step)
            return;
        currentStep = null;
        if (active)
            TutorialBehaviour.Instance.Clear(tutorialActive: true);
        if (!step.tracked || !step.success)
            return;
        int index = s_trackedStepIndex++;
        if (currentId != TutorialId.None)
            AnalyticsEvent.TutorialStepComplete(currentId, index, step.trackLabel).ClientTrack();
        else if (s_currentContext is { } context)
            AnalyticsEvent.ContextTutorialStepComplete(context.id, context.location, index, step.trackLabel).ClientTrack();
    }

    /// <summary>Runs any kind of tutorial. Fails if another one is running. Ignores locks, which the callers check.</summary>
    /// <param name="tryStartPending">Whether to start the next waiting tutorial afterwards. Otherwise, the caller does that.</param>
    static async Task<Result> Start(Func<Task> tutorial, bool throwOnException, bool tryStartPending, Context? context = null)
    {
        if (active)
            return Result.Failed;
        active = true;
        s_trackedStepIndex = 0;
        s_currentContext = context;
        // End the current IWorldTool, such as a BuildDecorationTooltip: it would receive the clicks that the tutorial waits for. Screens stay open, since the
        // tutorial may be about them.
        if (ScreenController.Instance.IsScreen<MainScreen>())
            WorldController.Instance?.CurrentScene?.WorldTool?.TryEnd().Forget();
        WorldController.Instance?.SaveCameraSize();
        var run = GameRun.Current;
        var (result, failure) = await Run(tutorial, run, throwOnException);
        await CleanUp(run);
        if (failure != null)
            ExceptionDispatchInfo.Throw(failure);
        if (tryStartPending)
            TryStartPending();
        return result;
    }

    /// <returns>The result, and the exception to throw after <see cref="CleanUp"/>, or null.</returns>
    static async Task<(Result, Exception?)> Run(Func<Task> tutorial, GameRun run, bool throwOnException)
    {
        try
        {
            EventManager.Instance.Dispatch(new Changed(IsStart: true));
            TutorialBehaviour.Instance.Clear(tutorialActive: true);
            await tutorial();
            return (Result.Finished, null);
        }
        catch (SkipTutorialException)
        {
            Log.Info("Tutorial skipped");
            return (Result.Skipped, null);
        }
        // After a restart or a logout, any exception can occur, because the objects that the tutorial needs are gone.
        catch (Exception failure) when (failure is ClearTutorialException || HasEnded(run))
        {
            Log.Info("Tutorial cleared");
            // Always thrown, so that callers don't continue either.
            return (Result.Failed, failure as ClearTutorialException ?? new ClearTutorialException());
        }
        catch (AbortTutorialException aborted)
        {
            Log.Error($"Tutorial aborted: {aborted.Message}");
            return (Result.Failed, null);
        }
        catch (Exception failure)
        {
            if (throwOnException)
                return (Result.Failed, failure);
            Log.Exception(failure);
            return (Result.Failed, null);
        }
    }

    /// <summary>Returns whether the game has restarted, or the player has logged out.</summary>
    static bool HasEnded(GameRun run) => run.IsOver || Profile.current == null;

    /// <summary>Removes everything that the tutorial has shown, restores the camera's zoom, and shows the screens that have waited for its end.</summary>
    static async Task CleanUp(GameRun run)
    {
        TutorialBehaviour.Instance.Clear(tutorialActive: false);
        active = false;
        currentStep = null;
        s_currentContext = null;
        using (ScreenController.LockScreen())
            if (WorldController.Instance is { } world)
                await world.RestoreCameraSize();
        if (HasEnded(run))
            return;
        EventManager.Instance.Dispatch(new Changed(IsStart: false));
        // This also starts the next tutorial.
        AutoScreenSystem.TryShowScreens().Forget();
    }

    static async Task SkipWhenPossible()
    {
        while (active && currentStep == null)
            await 0f;
        SkipCurrentStep();
    }
}
