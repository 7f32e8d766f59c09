namespace Corvane.Story;

// Completes a stored tutorial after its last step. TutorialSystem.Epilogue.cs shows what follows.
public static partial class TutorialSystem
{
    /// <summary>Cancelled by <see cref="Clear"/> when the game restarts. Null while no tutorial is being completed.</summary>
    static CancellationTokenSource? s_tokenSource;

    /// <summary>Completes the running tutorial, and waits until the player has taken its rewards. Throws if it isn't completed by then.</summary>
    static async Task RunCompletion(TutorialId id)
    {
        using var restart = s_tokenSource = new CancellationTokenSource();
        using var end = new Finally(() => s_tokenSource = null);
        await WaitForCancel(CompleteTutorialWrapper(id, restart.Token), restart.Token);
        // The tutorial stays completed, even if its rewards couldn't be shown. If completing it has failed, it stays in progress until the next login.
        if (!Module.IsFinished(id))
            throw restart.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
    }

    /// <summary>Waits until a task has ended or the token is cancelled. If the task fails, the error is only logged.</summary>
    static async Task WaitForCancel(Task task, CancellationToken token)
    {
        // Checks the token once per frame, because WaitAsync would end the tutorial before Clear has closed its screens.
        await Task.WhenAny(task, Await.While(() => !task.IsCompleted && !token.IsCancellationRequested));
        task.Forget();
    }
}
