using System.Runtime.ExceptionServices;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>
/// Leads the player through what is new, one tutorial at a time. A tutorial is a method that awaits one
/// <see cref="TutorialStep"/> after another: <c>await TutorialSteps.AnyTap().ShowText(Hello, ted)</c>.
/// </summary>
/// <remarks>One that a profile remembers has a <see cref="TutorialId"/>. All others are short, and refused when something else is going on.</remarks>
public static partial class TutorialSystem
{
    static readonly Task<Result> FailedTask = Task.FromResult(Result.Failed), PendingTask = Task.FromResult(Result.Pending), FinishedTask = Task.FromResult(Result.Finished);

    static Context? s_currentContext;

    /// <summary>How many steps of this tutorial statistics have heard of.</summary>
    static int s_trackedStepIndex;

    public enum Result
    {
        /// <summary>It ran to its end, now or long ago.</summary>
        Finished = 0,
        Failed = 1,
        Skipped = 2,

        /// <summary>It runs or waits already.</summary>
        Pending = 3,
    }

    /// <summary>What a tutorial without an id is about, for statistics.</summary>
    public sealed record Context(ItemId id, LocationType location);

    /// <summary>A tutorial begins or has ended.</summary>
    public readonly record struct Changed(bool IsStart) : EventManager.IEvent;

    /// <summary>What the player is to do now. Null between two steps.</summary>
    public static TutorialStep? currentStep { get; private set; }

    /// <summary>A tutorial is running.</summary>
    public static bool active { get; private set; }

    /// <summary>Plays a short tutorial that nobody remembers. It is refused while another one runs, or something mustn't be disturbed.</summary>
    /// <param name="tutorial">Awaits its steps.</param>
    /// <param name="throwOnException">Hands on what went wrong; else that is only logged.</param>
    /// <param name="context">What it is about.</param>
    /// <param name="excluded">A lock of the caller's own.</param>
    public static Task<Result> Start(Func<Task> tutorial, bool throwOnException = false, Context? context = null, LockInstance? excluded = null) =>
        IsActiveOrLock(excluded) ? FailedTask : Start(tutorial, throwOnException, tryStartPending: true, context);

    /// <summary>Ends when nothing runs, and nobody else needs to be undisturbed.</summary>
    public static async Task WaitInactive(LockInstance? excluded)
    {
        while (IsActiveOrLock(excluded))
        {
            // It may want something of the player.
            ScreenController.Instance.Arrive();
            await 0f;
        }
    }

    /// <summary>Ends the current step, or else the next one, and with it the tutorial.</summary>
    public static void Skip() => SkipWhenPossible().Forget();

    public static void SkipCurrentStep() => currentStep?.Abort(new SkipTutorialException());

    /// <summary>What the running tutorial is about is gone, so its current step ends it. It begins anew at its next chance.</summary>
    public static void BreakOff() => currentStep?.Abort(new ClearTutorialException());

    /// <summary>The running tutorial lets the player do that. Without one everything is allowed.</summary>
    public static bool CheckWorldEvents(TutorialStep.Event what, IDefaultTapHandler target) => currentStep?.CheckWorldEvents(what, target) != false;

    /// <summary>The running tutorial lets a tool or a pointer meet that in the world.</summary>
    public static bool CheckWorldRaycast<T>(T target) where T : class => currentStep?.CheckWorldRaycast(target) != false;

    /// <summary>The same for just this one. Ends when it no longer runs.</summary>
    public static async Task BreakOff(TutorialId id)
    {
        while (IsTutorialActive(id))
        {
            BreakOff();
            await 0f;
        }
    }

    /// <summary>For a start of the game: what an app has left behind that ended in the middle of a tutorial.</summary>
    public static void Init()
    {
        (active, currentStep, s_currentContext) = (false, null, null);
        (currentId, s_rewards, s_tokenSource) = (TutorialId.None, null, null);
        Locks.Clear();
        PendingQueue.Clear();
    }

    /// <summary>For a restart of the game: ends what runs or waits.</summary>
    public static async Task Clear()
    {
        Locks.Clear();
        while (PendingQueue.TryDequeue(out var pending))
            pending.Fail();
        s_tokenSource?.Cancel();
        if (!active)
            return;
        // It may wait for one of them to close.
        ScreenController.Instance.CloseAllScreens().Forget();
        while (active)
        {
            currentStep?.Abort(new ClearTutorialException());
            await 0f;
        }
    }

    internal static void ActivateStep(TutorialStep step)
    {
        if (currentStep == step)
            return;
        if (currentStep != null)
        {
            step.Abort(new AbortTutorialException("Another tutorial step is currently active"));
            return;
        }
        currentStep = step;
        ScreenController.Instance.Arrive();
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
        if (currentId != TutorialId.None)
            AnalyticsEvent.TutorialStepComplete(currentId, s_trackedStepIndex++, step.trackLabel).ClientTrack();
        if (s_currentContext is { } context)
            AnalyticsEvent.ContextTutorialStepComplete(context.id, context.location, s_trackedStepIndex++, step.trackLabel).ClientTrack();
    }

    /// <summary>Plays a tutorial in any case, unless one runs.</summary>
    static async Task<Result> Start(Func<Task> tutorial, bool throwOnException, bool tryStartPending, Context? context = null)
    {
        if (active)
            return Result.Failed;
        (active, s_trackedStepIndex, s_currentContext) = (true, 0, context);
        // An offer that stands open over the land would take the clicks that are asked for. A panel may be what the tutorial is about.
        if (ScreenController.Instance.IsScreen<MainScreen>())
            WorldController.Instance?.CurrentScene?.WorldTool?.TryEnd().Forget();
        WorldController.Instance?.SaveCameraSize();
        var run = GameRun.Current;
        var (result, failure) = await Run(tutorial, throwOnException);
        await CleanUp(run);
        if (failure != null)
            ExceptionDispatchInfo.Throw(failure);
        if (tryStartPending)
            TryStartPending();
        return result;
    }

    /// <returns>How it ended, and what the caller shall hear of.</returns>
    static async Task<(Result, Exception?)> Run(Func<Task> tutorial, bool throwOnException)
    {
        var run = GameRun.Current;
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
        catch (ClearTutorialException cleared)
        {
            Log.Info("Tutorial cleared");
            return (Result.Failed, cleared);
        }
        catch (Exception) when (run.IsOver || Profile.current == null)
        {
            // Nothing that it needs is there any more.
            Log.Info("Tutorial cleared");
            return (Result.Failed, new ClearTutorialException());
        }
        catch (AbortTutorialException aborted)
        {
            Log.Error($"Tutorial aborted: {aborted.Message}");
            return (Result.Failed, null);
        }
        catch (Exception failure) when (!throwOnException)
        {
            Log.Exception(failure);
            return (Result.Failed, null);
        }
        catch (Exception failure)
        {
            return (Result.Failed, failure);
        }
    }

    /// <summary>The player gets the game back as it was.</summary>
    static async Task CleanUp(GameRun run)
    {
        TutorialBehaviour.Instance.Clear(tutorialActive: false);
        (active, currentStep, s_currentContext) = (false, null, null);
        using (ScreenController.LockScreen())
            if (WorldController.Instance is { } world)
                await world.RestoreCameraSize();
        if (run.IsOver || Profile.current == null)
            return;
        EventManager.Instance.Dispatch(new Changed(IsStart: false));
        // What had to wait meanwhile, and the next tutorial.
        AutoScreenSystem.TryShowScreens().Forget();
    }

    static async Task SkipWhenPossible()
    {
        while (active && currentStep == null)
            await 0f;
        SkipCurrentStep();
    }
}
