using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Runs tutorials, one at a time. A tutorial is a method that awaits one <see cref="TutorialStep"/> after another.</summary>
/// <remarks>
/// Tutorials with a <see cref="TutorialId"/> are stored in the profile and wait for their turn. Others don't start while one is running. This part runs both
/// kinds. CurrentStep contains the step for which the tutorial is waiting, EarlyEnd skips and cancels tutorials, and Locks and Queue let them wait. For stored
/// tutorials, Persisted starts them, Progress keeps the profile up to date, Completion completes them, and Epilogue gives their rewards.
/// </remarks>
public static partial class TutorialSystem
{
    static readonly Task<Result> FailedTask = Task.FromResult(Result.Failed),
        PendingTask = Task.FromResult(Result.Pending),
        FinishedTask = Task.FromResult(Result.Finished);

    public enum Result
    {
        Finished = 0,

        /// <summary>The tutorial couldn't start, or it ended with an error.</summary>
        Failed = 1,
        Skipped = 2,

        /// <summary>The tutorial is already running or waiting to start.</summary>
        Pending = 3,
    }

    /// <summary>What a tutorial is about, for analytics. Only needed for tutorials without a <see cref="TutorialId"/>.</summary>
    public sealed record Context(ItemId id, LocationType location);

    /// <summary>Raised when a tutorial starts or has ended.</summary>
    public readonly record struct Changed(bool IsStart) : EventManager.IEvent;

    public static bool active { get; private set; }

    /// <summary>Runs a short tutorial that isn't stored in the profile. Fails if another tutorial is running, or if tutorials are locked.</summary>
    /// <param name="throwOnException">Whether unexpected exceptions are passed to the caller. Otherwise, they are only logged.</param>
    /// <param name="excluded">A lock that the caller holds. It doesn't prevent this tutorial.</param>
    /// <exception cref="ClearTutorialException">The tutorial was cancelled, or the game has restarted. The caller should end, too.</exception>
    public static Task<Result> Start(Func<Task> tutorial, bool throwOnException = false, Context? context = null, LockInstance? excluded = null) =>
        IsActiveOrLock(excluded) ? FailedTask : Start(tutorial, throwOnException, tryStartPending: true, context);

    /// <summary>Resets the static state of all parts at the start of the game, since it may be left from an earlier game in the same process.</summary>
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

    /// <summary>Runs any kind of tutorial. Fails if another one is running. Ignores locks, which the callers check.</summary>
    /// <param name="tryStartPending">Whether to start the next waiting tutorial afterwards. Otherwise, the caller does that.</param>
    /// <inheritdoc cref="Start(Func{Task}, bool, Context?, LockInstance?)"/>
    static async Task<Result> Start(Func<Task> tutorial, bool throwOnException, bool tryStartPending, Context? context = null)
    {
        if (active)
            return Result.Failed;
        active = true;
        // Analytics need these when a step has ended.
        s_trackedStepIndex = 0;
        s_currentContext = context;
        // End the current IWorldTool, such as a BuildDecorationTooltip: it would receive the clicks that the tutorial waits for. Screens stay open, since the
        // tutorial may be about them.
        if (ScreenController.Instance.IsScreen<MainScreen>())
            WorldController.Instance?.CurrentScene?.WorldTool?.TryEnd().Forget();
        WorldController.Instance?.SaveCameraSize();
        var result = await Run(tutorial, throwOnException);
        if (tryStartPending)
            TryStartPending();
        return result;
    }

    /// <summary>Runs the steps of a tutorial and cleans up after them. Exceptions become results, except for those that the caller should get.</summary>
    static async Task<Result> Run(Func<Task> tutorial, bool throwOnException)
    {
        var run = GameRun.Current;
        try
        {
            EventManager.Instance.Dispatch(new Changed(IsStart: true));
            TutorialBehaviour.Instance.Clear(tutorialActive: true);
            await tutorial();
            return Result.Finished;
        }
        catch (SkipTutorialException)
        {
            Log.Info("Tutorial skipped");
            return Result.Skipped;
        }
        // After a restart or a logout, any exception can occur, because the objects that the tutorial needs are gone.
        catch (Exception failure) when (failure is ClearTutorialException || HasEnded(run))
        {
            Log.Info("Tutorial cleared");
            throw failure as ClearTutorialException ?? new ClearTutorialException();
        }
        catch (AbortTutorialException aborted)
        {
            Log.Error($"Tutorial aborted: {aborted.Message}");
            return Result.Failed;
        }
        catch (Exception failure) when (!throwOnException)
        {
            Log.Exception(failure);
            return Result.Failed;
        }
        finally
        {
            await CleanUp(run);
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
        // Clicks are ignored while the camera moves, but another tutorial can already start.
        using (ScreenController.LockScreen())
            if (WorldController.Instance is { } world)
                await world.RestoreCameraSize();
        if (HasEnded(run))
            return;
        EventManager.Instance.Dispatch(new Changed(IsStart: false));
        // After the screens, this also starts new tutorials. Those in the queue come first, because TryStartPending runs earlier.
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
