using Corvane.Gui;

namespace Corvane.Story;

// Locks that prevent tutorials from starting, and the tutorials that wait for their end.
public static partial class TutorialSystem
{
    static readonly HashSet<LockInstance> Locks = [];
    static readonly Queue<PendingTutorial> PendingQueue = [];

    /// <summary>Whether a lock restricts which tutorials may start.</summary>
    public static bool locked => Locks.Count > 0;

    /// <summary>Prevents all tutorials from starting until the lock is disposed.</summary>
    public static LockInstance Lock() => Lock(new LockInstance(0));

    /// <summary>Lets only this tutorial start until the lock is disposed.</summary>
    public static LockInstance Lock(TutorialId id) => Lock(new LockInstance((int)id));

    /// <summary>Lets only the tutorials of this group start until the lock is disposed.</summary>
    public static LockInstance Lock(TutorialGroup group) => Lock(new LockInstance(-(int)group));

    public static LockInstance Lock(LockInstance added)
    {
        Locks.Add(added);
        return added;
    }

    public static void Unlock(LockInstance removed)
    {
        if (Locks.Remove(removed) && !locked)
            TryStartPending();
    }

    public static bool IsActiveOrLock(LockInstance? excluded = null) => active || Locks.Count > (excluded != null && Locks.Contains(excluded) ? 1 : 0);

    /// <summary>Returns whether the locks let a tutorial start. If there are several locks, one that allows it is enough.</summary>
    public static bool IsAllowed(TutorialId id, TutorialGroup? group = null) => !locked || Locks.Any(held => held.IsAllowed(id, group));

    public static bool IsActiveOrPending(TutorialId id) => IsTutorialActive(id) || PendingQueue.Any(pending => pending.Id == id);

    public static bool IsAnyActiveOrPending(params TutorialId[] ids) => ids.Any(IsActiveOrPending);

    /// <summary>Waits until no tutorial is running and tutorials aren't locked.</summary>
    public static async Task WaitInactive(LockInstance? excluded)
    {
        while (IsActiveOrLock(excluded))
        {
            // The running tutorial may be waiting for a click, so the player must be able to click.
            ScreenController.Instance.AcceptClicks();
            await 0f;
        }
    }

    static async Task<Result> Append(Func<Task> tutorial, TutorialId id)
    {
        var pending = new PendingTutorial(id, tutorial);
        PendingQueue.Enqueue(pending);
        return await pending.Task;
    }

    static void TryStartPending()
    {
        if (!active && !locked && PendingQueue.TryDequeue(out var next))
            next.Start().Forget();
    }

    /// <summary>Restricts which tutorials can start, until it is disposed.</summary>
    /// <param name="allowed">0 forbids all tutorials. A positive number allows the tutorial with this id, a negative one the group with this number.</param>
    public sealed class LockInstance(int allowed) : IDisposable
    {
#if DEBUG
        /// <inheritdoc cref="Corvane.LockInstance.CreationTrace"/>
        public System.Diagnostics.StackTrace CreationTrace { get; } = new(skipFrames: 1);
#endif

        public bool IsAllowed(TutorialId id, TutorialGroup? group) => allowed == (int)id || group is { } any && allowed == -(int)any;

        public override string ToString() => allowed switch
        {
            > 0 => $"Lock Tutorial {(TutorialId)allowed}",
            0 => "Lock Any Tutorial",
            _ => $"Lock Tutorial Group {(TutorialGroup)(-allowed)}",
        };

        public void Dispose() => Unlock(this);
    }

    sealed class PendingTutorial(TutorialId id, Func<Task> tutorial)
    {
        readonly TaskCompletionSource<Result> _result = new();

        public TutorialId Id => id;

        public Task<Result> Task => _result.Task;

        public void Fail() => _result.TrySetResult(Result.Failed);

        public async Task Start()
        {
            // If there is no result yet, the tutorial was cleared, for example by a restart of the game.
            using var end = new Finally(Fail);
            _result.TrySetResult(await TutorialSystem.Start(tutorial, throwOnException: false, tryStartPending: false));
        }
    }
}
