namespace Corvane.Story;

// The queue of the stored tutorials that have to wait, because another tutorial is running or a lock forbids them.
public static partial class TutorialSystem
{
    static readonly Queue<PendingTutorial> PendingQueue = [];

    public static bool IsActiveOrPending(TutorialId id) => IsTutorialActive(id) || PendingQueue.Any(pending => pending.Id == id);

    public static bool IsAnyActiveOrPending(params TutorialId[] ids) => ids.Any(IsActiveOrPending);

    /// <summary>Adds a tutorial to the queue, and waits until it has ended.</summary>
    static Task<Result> Append(Func<Task> tutorial, TutorialId id)
    {
        var pending = new PendingTutorial(id, tutorial);
        PendingQueue.Enqueue(pending);
        return pending.Task;
    }

    /// <summary>Starts the first tutorial in the queue, unless another one is running or tutorials are locked.</summary>
    static void TryStartPending()
    {
        // Any lock stops the queue, even one that allows the tutorial: the code that holds such a lock starts the allowed tutorials itself.
        if (!active && !locked && PendingQueue.TryDequeue(out var next))
            next.Start().Forget();
    }

    sealed class PendingTutorial(TutorialId id, Func<Task> tutorial)
    {
        readonly TaskCompletionSource<Result> _result = new();

        public TutorialId Id => id;

        public Task<Result> Task => _result.Task;

        /// <summary>Ends the wait for the tutorial's result, unless it already has one.</summary>
        public void Fail() => _result.TrySetResult(Result.Failed);

        /// <summary>Runs the tutorial. The code that has added it to the queue gets the result, and then starts the next one.</summary>
        public async Task Start()
        {
            // If the tutorial is cancelled, for example by a restart of the game, there is an exception instead of a result.
            using var end = new Finally(Fail);
            _result.TrySetResult(await TutorialSystem.Start(tutorial, throwOnException: false, tryStartPending: false));
        }
    }
}
