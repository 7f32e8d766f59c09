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
        // Only the profile decides whether this was successful, because the tutorial stays completed even if its rewards couldn't be shown.
        if (!Module.IsFinished(id))
            throw restart.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
    }

    /// <summary>Waits until a task has ended or the token is cancelled. If the task fails, the error is only logged.</summary>
    static async Task WaitForCancel(Task task, CancellationToken token)
    {
        // The loop checks the token once per frame. WaitAsync would react at once, and end the tutorial before Clear has closed its screens.
        await Task.WhenAny(task, Await.While(() => !task.IsCompleted && !token.IsCancellationRequested));
        task.Forget();
    }
}
