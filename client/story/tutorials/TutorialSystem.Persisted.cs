using Corvane.Network;

namespace Corvane.Story;

// Tutorials whose progress is stored in the player's profile: how they start and run. TutorialSystem.Completion.cs contains what follows their last step.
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
    public static async Task<Result> Start(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null)
    {
        var result = await StartInternal(id, tutorial, group);
        if (result != Result.Pending)
            TryStartPending();
        return result;
    }

    /// <summary>Starts a tutorial about what the player is doing right now. If it can't start immediately, it doesn't start later either.</summary>
    public static Task<Result> StartNow(TutorialId id, Func<Task> tutorial) => IsActiveOrLock() ? FailedTask : Start(id, tutorial);

    /// <summary>Starts several tutorials, one after another. Stops if one of them fails or is skipped.</summary>
    public static async Task Start(IEnumerable<(TutorialId Id, Func<Task> Tutorial)> chain)
    {
        var result = Result.Finished;
        foreach (var (id, tutorial) in chain)
            if (result == Result.Finished)
                result = await StartInternal(id, tutorial);
        if (result != Result.Pending)
            TryStartPending();
    }

    static Task<Result> StartInternal(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null)
    {
        if (id == TutorialId.None || Module.IsFinished(id))
            return FinishedTask;
        if (IsActiveOrPending(id))
            return PendingTask;
        Task RunStored() => TutorialWrapper(id, tutorial);
        bool mustWait = active || !IsAllowed(id, group);
        return mustWait ? Append(RunStored, id) : Start(RunStored, throwOnException: false, tryStartPending: false);
    }

    /// <summary>Runs a tutorial as the current one. Its rewards stay hidden from the counters until it ends.</summary>
    static async Task TutorialWrapper(TutorialId id, Func<Task> tutorial)
    {
        currentId = id;
        EventManager.Instance.AddHandler<GameConnection.Reconnect>(OnReconnect);
        try
        {
            await RunAndStore(id, tutorial);
        }
        finally
        {
            s_rewards?.Dispose();
            s_rewards = null;
            currentId = TutorialId.None;
            EventManager.Instance.RemoveHandler<GameConnection.Reconnect>(OnReconnect);
        }
    }

    /// <summary>Runs a tutorial, and stores in the profile that the player has completed, skipped or aborted it. It then doesn't start again.</summary>
    /// <remarks>After a <see cref="ClearTutorialException"/>, nothing is stored. The next login ends the tutorial or lets it start again.</remarks>
    static async Task RunAndStore(TutorialId id, Func<Task> tutorial)
    {
        var run = GameRun.Current;
        bool hasSeenAllSteps = false;
        try
        {
            await Begin(id);
            await tutorial();
            // The profile resets the tutorial of an event that has ended. It starts again with the next event.
            bool wasReset = Module.CanStart(id);
            if (wasReset)
                throw new ClearTutorialException();
            hasSeenAllSteps = true;
            await CompleteUnlessRestarted(id);
            TrackCompletion(id);
        }
        catch (SkipTutorialException)
        {
            if (Module.InProgress(id))
                await CompleteTutorial(id);
            TrackCompletion(id);
            throw;
        }
        // When the game ends or restarts, requests fail because the connection is closed.
        catch (Exception failure) when (run.IsOver || failure is SharedLogicException && Connection.Current == null)
        {
            throw new ClearTutorialException();
        }
        // If only the completion has failed, the tutorial isn't aborted: the player has done everything, and the next login decides.
        catch (Exception failure) when (!hasSeenAllSteps && failure is not ClearTutorialException)
        {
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
        if (Module.IsFinished(currentId))
        {
            // If this device has completed it, there are rewards, and its last texts continue.
            if (s_rewards == null)
                Skip();
        }
        else
            new Tutorial.Start { id = currentId }.Run();
    }
}
