namespace Corvane.Story;

// Starts the tutorials whose progress is stored in the profile, unless they are finished. TutorialSystem.Progress.cs runs them and stores the progress.
public static partial class TutorialSystem
{
    /// <summary>Returns whether a tutorial can now run for the first time or after a reset. Buildings then start it instead of opening their screen.</summary>
    public static bool IsDue(TutorialId id) => !IsActiveOrLock() && Module.CanStart(id);

    /// <summary>Starts a tutorial, unless the player has finished it. If another tutorial is running or a lock forbids it, it starts later.</summary>
    /// <param name="group">The group of the tutorial. It can also start while a lock allows only this group.</param>
    /// <param name="when">Whether the tutorial fits the situation. Otherwise, it doesn't start. Not checked again if the tutorial has to wait.</param>
    /// <returns>The result when the tutorial has ended. <see cref="Result.Pending"/> if it had already been started elsewhere.</returns>
    public static Task<Result> Start(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null, bool when = true) =>
        when ? Start([(id, tutorial)], group) : FailedTask;

    /// <summary>Starts several tutorials, one after another. Leaves out the rest if one is skipped, fails or had already been started elsewhere.</summary>
    /// <inheritdoc cref="Start(TutorialId, Func{Task}, TutorialGroup?, bool)"/>
    public static async Task<Result> Start(IEnumerable<(TutorialId Id, Func<Task> Tutorial)> chain, TutorialGroup? group = null)
    {
        var result = Result.Finished;
        foreach (var (id, tutorial) in chain)
        {
            result = await StartInternal(id, tutorial, group);
            if (result != Result.Finished)
                break;
        }
        // Continue the queue only now, so that nothing comes between the tutorials of a chain. For a pending tutorial, the call that has started it does this.
        if (result != Result.Pending)
            TryStartPending();
        return result;
    }

    /// <summary>Starts a tutorial about what the player is doing right now. If it can't start immediately, it doesn't start later either.</summary>
    public static Task<Result> StartNow(TutorialId id, Func<Task> tutorial, bool when = true) => when && !IsActiveOrLock() ? Start(id, tutorial) : FailedTask;

    /// <summary>Runs a single tutorial, now or when its turn comes. Doesn't continue the queue afterwards.</summary>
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
}
