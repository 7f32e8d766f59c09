using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Shell;

// Ends one run of the game and starts the next.
public static partial class Initialization
{
    /// <summary>The restart that is ending the current run, or null. It is null again as soon as the next start begins.</summary>
    static Task? s_restart;

    /// <summary>The loading steps of the last start, and what it loads in the background. A restart waits until both have ended.</summary>
    static Task s_loading = Task.CompletedTask, s_preloads = Task.CompletedTask;

    /// <summary>The arguments of the current restart. Each is true if at least one caller has asked for it.</summary>
    static bool s_resetProfile, s_resetSession;

    /// <summary>Ends the current run of the game and starts the next.</summary>
    /// <remarks>Objects of the current run must not await this method: it completes in the next run, after they have been destroyed.</remarks>
    /// <param name="resetProfile">Whether to choose the server and the player again.</param>
    /// <param name="resetSession">Whether the server sees the next run as a new <see cref="Session"/>.</param>
    public static async Task RestartGame(bool resetProfile = false, bool resetSession = false)
    {
        try
        {
            await Restart(resetProfile, resetSession);
        }
        catch (Exception failure)
        {
            await TellFatalError(failure);
        }
    }

    /// <summary>Restarts the game like <see cref="RestartGame"/>, but throws if that fails. Calls during a restart return the task of that restart.</summary>
    internal static Task Restart(bool resetProfile, bool resetSession)
    {
        s_resetProfile |= resetProfile;
        s_resetSession |= resetSession;
        return s_restart ??= TearDownAndStart();
    }

    static async Task TearDownAndStart()
    {
        bool resetSession;
        try
        {
            await ClearAll();
        }
        finally
        {
            resetSession = s_resetSession;
            s_restart = null;
            s_resetProfile = s_resetSession = false;
        }
        await StartGame(resetSession);
    }

    static async Task ClearAll()
    {
        Initialized = false;
        GameRun.End(isLoading: true);
        LoadingScreen.Instance.ShowForRestart();
        // In the next frame, the loading screen is visible. If a failed start has requested this restart, that start has also ended.
        await Wait.NextFrame;
        // An open message box belongs to the last run. The code that waits for its answer continues now, and may request a restart, too.
        MobileNative.Dismiss();
        await EndLoading();
        // End the run again, because code that was still running in the last few frames may have started something new.
        GameRun.End(isLoading: true);
        await EndTutorial();
        await Connection.Disconnect(s_resetProfile);
        ClearCallbacks();
        await UnloadScenes();
        GameDebug.ClearErrors();
        // The next start begins without a profile, like the first one, because it loads the content before the login.
        Profile.current = null;
    }

    /// <summary>Waits until an unfinished start has ended. Otherwise it could add its scenes to the next run.</summary>
    static async Task EndLoading()
    {
        // This cancels everything that waits for the login.
        EventManager.Instance.Clear();
        while (!s_loading.IsCompleted)
        {
            // The unfinished start may open a connection at any time, so close it in each frame.
            await Connection.Disconnect();
            await Wait.NextFrame;
        }
        // The preloads must end, too, but their errors no longer matter.
        await s_preloads.Settled();
    }

    /// <summary>Cancels the current tutorial and waits until it has ended. Until then, the profile stays loaded, because screens still use it.</summary>
    static async Task EndTutorial()
    {
        var ending = TutorialSystem.Clear();
        while (!ending.IsCompleted)
        {
            // Without a login, requests of the tutorial would wait forever. Closing the connection makes them fail.
            if (Connection.Current is { CurrentState: not GameConnection.State.Ready })
                await Connection.DisconnectKeepingProfile();
            await Wait.NextFrame;
        }
        await ending;
    }

    internal static void ClearCallbacks()
    {
        EventManager.Instance.Clear();
        Module.ClearAllEventListeners();
        VornSchedule.Instance.ClearAllSchedules();
    }

    /// <summary>Unloads all scenes except the persistent one.</summary>
    static async Task UnloadScenes()
    {
        using (SimpleLogProfiler.Use("Unload All Scenes", threshold: 1))
            await Task.WhenAll(App.Scenes.Loaded.Reverse().ToArray().Select(UnloadScene));
        Log.Info(new string('=', 35));
    }

    static async Task UnloadScene(Scene scene)
    {
        try
        {
            using (SimpleLogProfiler.Use($"Unload scene {scene.Name}", threshold: 1))
                await scene.UnloadAsync();
        }
        catch (Exception failure)
        {
            Log.Warning($"Unload scene: {failure}");
        }
    }

    /// <summary>Restarts the game when the device's clock is set back. The new login finishes everything that the player waits for, such as recipes.</summary>
    /// <remarks>
    /// If the clock is set back, the remaining times become too long.
    /// If the clock jumps ahead, the game continues: the computer may only have been asleep, and a restart would count an unfinished race as lost.
    /// The server saves the time after such a jump and every ten minutes, so that the next login can detect that the clock has been set back.
    /// </remarks>
    static void WatchClock()
    {
        var latest = GameTime.realtime;
        var reported = latest;
        VornSchedule.Instance.OnUpdate.Follow(() =>
        {
            var now = GameTime.realtime;
            if (latest - now > ServerProfile.ClockTolerance)
                RestartGame().Forget();
            else if (now - reported > ServerProfile.ClockTolerance)
            {
                reported = now;
                new Status.NoteTime().Run();
            }
            latest = now;
        });
    }

    static async Task TellFatalError(Exception failure)
    {
        Log.Error($"Fatal error: {failure.Message}");
        Log.Exception(failure);
        await Alert.AlertWithFatalError(failure);
        FirebaseWrapper.Exception(failure);
    }
}
