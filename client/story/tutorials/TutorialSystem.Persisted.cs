using Corvane.Network;

namespace Corvane.Story;

// Tutorials whose progress is stored in the player's profile: how they start and run. TutorialSystem.Locks.cs contains those that wait for others, and
// TutorialSystem.Completion.cs what follows their last step.
public static partial class TutorialSystem
{
    /// <summary>The running tutorial, or <see cref="TutorialId.None"/> if none is running or it isn't stored in the profile.</summary>
    static TutorialId currentId { get; set; }

    static Tutorial Module => Tutorial.InstanceReadonly;

    public static bool IsTutorialActive(TutorialId id) => id == currentId;

    /// <summary>Returns whether a tutorial can start now and the player hasn't seen it. Buildings then start it instead of opening their screen.</summary>
    public static bool IsDue(TutorialId id) => !IsActiveOrLock() && Module.CanStart(id);

    /// <summary>Starts a tutorial, unless the player has finished it. If another tutorial is running or a lock forbids it, it starts later.</summary>
    /// <param name="group">The group of the tutorial. It can also start while a lock allows only this group.</param>
    /// <param name="when">Whether the tutorial fits the situation. Otherwise, it doesn't start.</param>
    /// <returns>The result when the tutorial has ended. <see cref="Result.Pending"/> if it had already been started elsewhere.</returns>
    public static Task<Result> Start(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null, bool when = true) =>
        when ? Start([(id, tutorial)], group) : FailedTask;

    /// <summary>Starts several tutorials, one after another. Leaves out the rest if one is skipped, fails or had already been started elsewhere.</summary>
    /// <inheritdoc cref="Start(TutorialId, Func{Task}, TutorialGroup?, bool)"/>
    public static async Task<Result> Start(IEnumerable<(TutorialId Id, Func<Task> Tutorial)> chain, TutorialGroup? group = null)
    {
        var result = Result.Finished;
        foreach (var (id, tutorial) in chain)
            if (result == Result.Finished)
                result = await StartInternal(id, tutorial, group);
        // A pending tutorial was started by another call, which also starts the next one.
        if (result != Result.Pending)
            TryStartPending();
        return result;
    }

    /// <summary>Starts a tutorial about what the player is doing right now. If it can't start immediately, it doesn't start later either.</summary>
    public static Task<Result> StartNow(TutorialId id, Func<Task> tutorial, bool when = true) => when && !IsActiveOrLock() ? Start(id, tutorial) : FailedTask;

    /// <summary>Runs a tutorial now or, if it must wait, after others. When it has ended, the caller starts the next waiting one.</summary>
    static Task<Result> StartInternal(TutorialId id, Func<Task> tutorial, TutorialGroup? group)
    {
        if (id == TutorialId.None || Module.IsFinished(id))
            return FinishedTask;
        if (IsActiveOrPending(id))
            return PendingTask;
        bool mustWait = active || !IsAllowed(id, group);
        return mustWait ? Append(RunStored, id) : Start(RunStored, throwOnException: false, tryStartPending: false);

        Task RunStored() => TutorialWrapper(id, tutorial);
    }

    /// <summary>Runs a tutorial as the current one, and completes it in the profile.</summary>
    static async Task TutorialWrapper(TutorialId id, Func<Task> tutorial)
    {
        currentId = id;
        using var reconnecting = new Finally(EventManager.Instance.AddHandler<GameConnection.Reconnect>(OnReconnect));
        using var end = new Finally(() =>
        {
            // Until now, the counters may have left out the tutorial's rewards.
            ReleaseRewards();
            currentId = TutorialId.None;
        });
        await RunSteps(id, tutorial);
        // The profile resets the tutorial of an event that has ended. It starts again with the next event.
        bool wasReset = Module.CanStart(id);
        if (wasReset)
            throw new ClearTutorialException();
        await CompleteUnlessRestarted(id);
        TrackCompletion(id);
    }

    /// <summary>Runs the steps of a tutorial. If the player skips them or they fail, stores that in the profile: the tutorial doesn't start again.</summary>
    /// <exception cref="ClearTutorialException">Nothing was stored. The next login ends the tutorial or lets it start again.</exception>
    static async Task RunSteps(TutorialId id, Func<Task> tutorial)
    {
        var run = GameRun.Current;
        try
        {
            await Begin(id);
            await tutorial();
        }
        catch (SkipTutorialException)
        {
            // Skipped tutorials count as completed.
            if (Module.InProgress(id))
                await CompleteTutorial(id);
            TrackCompletion(id);
            throw;
        }
        catch (Exception failure)
        {
            // When the game ends or restarts, requests fail because the connection is closed.
            bool isGameEnding = run.IsOver || failure is SharedLogicException && Connection.Current == null;
            if (isGameEnding || failure is ClearTutorialException)
                throw new ClearTutorialException();
            await TryAbort(id);
            throw;
        }
    }

    /// <summary>Stores in the profile that a tutorial has started, unless it is already in progress.</summary>
    static async Task Begin(TutorialId id)
    {
        if (!Module.InProgress(id))
            await new Tutorial.Start { id = id };
    }

    /// <summary>Returns whether the request that starts a tutorial is still waiting for the server's response.</summary>
    static bool IsBeginning(TutorialId id) => Connection.Current!.Requests.Any(request => request is Tutorial.Start start && start.id == id);

    /// <summary>Stores in the profile that a tutorial was aborted. Only logs exceptions, since the caller is already handling another one.</summary>
    static async Task TryAbort(TutorialId id)
    {
        if (Profile.current != null && Module.InProgress(id))
            await Guard.RunAsync(async () => await new Tutorial.Abort { id = id });
    }

    /// <summary>Stores the start of the running tutorial again if a reconnection has lost it. Skips the tutorial if another device has completed it.</summary>
    static void OnReconnect(GameConnection.Reconnect _)
    {
        if (currentId == TutorialId.None || Module.InProgress(currentId) || IsBeginning(currentId))
            return;
        if (!Module.IsFinished(currentId))
            new Tutorial.Start { id = currentId }.Run();
        else if (!IsCompletedHere)
            Skip();
    }
}
