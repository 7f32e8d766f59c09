namespace Corvane.Story;

// Who keeps tutorials from starting, and those that wait meanwhile.
public static partial class TutorialSystem
{
    static readonly HashSet<LockInstance> Locks = [];
    static readonly Queue<PendingTutorial> PendingQueue = [];

    /// <summary>Somebody mustn't be disturbed.</summary>
    public static bool locked => Locks.Count > 0;

    /// <summary>Nothing starts until the lock is disposed.</summary>
    public static LockInstance Lock() => Lock(new LockInstance(0));

    /// <summary>Only this one may start.</summary>
    public static LockInstance Lock(TutorialId id) => Lock(new LockInstance((int)id));

    /// <summary>Only those of the group may start.</summary>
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

    /// <summary>One lock that allows it is enough.</summary>
    public static bool IsAllowed(TutorialId id, TutorialGroup? group = null) => !locked || Locks.Any(held => held.IsAllowed(id, group));

    /// <summary>It runs, or will run.</summary>
    public static bool IsActiveOrPending(TutorialId id) => IsTutorialActive(id) || PendingQueue.Any(pending => pending.Id == id);

    public static bool IsAnyActiveOrPending(params TutorialId[] ids) => ids.Any(IsActiveOrPending);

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

    /// <summary>Keeps tutorials away until it is disposed.</summary>
    /// <param name="allowed">0: none may start. Above 0: the tutorial with that id may. Below: those of the group with that number.</param>
    public sealed class LockInstance(int allowed) : IDisposable
    {
#if DEBUG
        /// <inheritdoc cref="Corvane.LockInstance.Taker"/>
        public System.Diagnostics.StackTrace Taker { get; } = new(skipFrames: 1);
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

    /// <summary>One that had to wait.</summary>
    sealed class PendingTutorial(TutorialId id, Func<Task> tutorial)
    {
        readonly TaskCompletionSource<Result> _result = new();

        public TutorialId Id => id;

        public Task<Result> Task => _result.Task;

        public void Fail() => _result.TrySetResult(Result.Failed);

        public async Task Start()
        {
            try
            {
                _result.TrySetResult(await TutorialSystem.Start(tutorial, throwOnException: false, tryStartPending: false));
            }
            finally
            {
                // A restart of the game has ended it.
                Fail();
            }
        }
    }
}
