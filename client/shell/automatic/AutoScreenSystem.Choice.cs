using Corvane.Network;
using Corvane.Story;

namespace Corvane.Shell;

// Decides what opens next: the most urgent screen that is due, otherwise a job.
public static partial class AutoScreenSystem
{
    /// <summary>The jobs that haven't run yet. They survive a restart, because a link into the game adds a job and then restarts the game.</summary>
    static readonly List<IAutoScreenJob> Jobs = [];

    /// <summary>Adds a job. It runs after the next call of <see cref="TryShowScreens"/>, when no screen is waiting to be shown.</summary>
    /// <param name="checkRepeat">Whether to do nothing if the same job is already waiting.</param>
    public static void AddJob(IAutoScreenJob job, bool checkRepeat = false)
    {
        if (!checkRepeat || !Jobs.Contains(job))
            Jobs.Add(job);
    }

    /// <summary>Adds a job and tries to run it now. If another screen is open or due, or the player is busy, the job runs later.</summary>
    /// <inheritdoc cref="AddJob"/>
    public static void AddJobAndTryShow(IAutoScreenJob job, bool checkRepeat = false)
    {
        AddJob(job, checkRepeat);
        TryShowScreens().Forget();
    }

    /// <summary>Opens the most urgent screen that is due, otherwise runs an <see cref="IAutoScreenJob"/>. Does nothing while the system is locked.</summary>
    /// <returns>A task that completes when the screen has closed, or null if there is nothing to show.</returns>
    public static Task? TryShowScreen()
    {
        if (Locked)
            return null;
        foreach (var screen in Features.All<AutoScreen>())
            if (MayOpen(screen) && TryOpen(screen) is { } shown)
            {
                Run.Value.HasShownDemanding |= screen.IsDemanding;
                return shown;
            }
        // Don't run jobs during a tutorial. If a job started a second tutorial, the two tutorials would wait for each other.
        return IsMainScreen && !TutorialSystem.active ? RunJob() : null;
    }

    /// <summary>Opens a certain screen if there is a reason for it, even if others are more urgent.</summary>
    /// <inheritdoc cref="TryShowScreen"/>
    public static Task? TryOpen(AutoScreen screen) =>
        !s_refusedBefore.Contains(screen) && screen.TryShow() is { } shown ? WaitForClose(screen, shown) : null;

    /// <summary>Returns whether the rules of a screen allow it to open now. There may still be no reason for it.</summary>
    static bool MayOpen(AutoScreen screen) =>
        (screen.OverScreens || IsMainScreen)
        && (screen.DuringTutorials || !TutorialSystem.active)
        && !(screen.CanWait && Run.Value.HasShownDemanding);

    /// <summary>Waits until a screen has closed. If one of its requests is refused, the game restarts, and the screen stays closed in the next run.</summary>
    static async Task WaitForClose(AutoScreen screen, Task shown)
    {
        try
        {
            await shown;
        }
        catch (Exception) when (Connection.Current is { HasRefused: true })
        {
            Run.Value.Refused.Add(screen);
            Log.Error($"The request of the automatic screen {screen.Order} was refused. The screen stays closed in the next run.");
            throw;
        }
    }

    /// <summary>Runs the most urgent job that is ready. If several have the same priority, the oldest runs first. Returns null if no job is ready.</summary>
    static Task? RunJob()
    {
        if (Jobs.Where(job => job.CanProcess()).MinBy(job => job.Priority) is not { } next)
            return null;
        Jobs.Remove(next);
        return next.Process();
    }
}
