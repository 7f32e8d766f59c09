using Corvane.Gui.Network;
using Corvane.Gui;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Shell;

// The end of one run of the game, and the way to the next.
public static partial class Initialization
{
    /// <summary>Under way until its start begins.</summary>
    static Task? s_restart;

    /// <summary>What the restart under way was asked for, by everybody together.</summary>
    static bool s_resetProfile, s_resetSession;

    /// <summary>Tears down everything that belongs to one run of the game, and starts the next. Don't await it in what it tears down.</summary>
    /// <param name="resetProfile">Server and player are chosen again.</param>
    /// <param name="resetSession">To the server it is another run of the game.</param>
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

    /// <summary>The same for callers that know what to do when it fails. Whoever asks while another restart tears down gets that one.</summary>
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
        GameRun.End();
        LoadingScreen.Instance.ShowForRestart();
        // From the next frame on nothing of the last run is seen, and a start that has asked for this one has ended.
        await Wait.NextFrame;
        // A question of the last run: whoever asked hears that nobody answered, and may ask for a restart, too.
        MobileNative.Dismiss();
        await EndLoading();
        // What the last frames have begun ends, too.
        GameRun.End();
        await EndLessons();
        await Connection.Disconnect(s_resetProfile);
        ClearCallbacks();
        await UnloadScenes();
        GameDebug.ClearErrors();
        // Content is loaded without a player, as at launch. The last one may not even have got a profile.
        Profile.current = null;
    }

    /// <summary>A start that is still under way must not put its scenes into the next run.</summary>
    static async Task EndLoading()
    {
        // What waits for the login waits in vain.
        EventManager.Instance.Clear();
        while (!s_loading.IsCompleted)
        {
            // It may get its connection only now.
            await Connection.Disconnect();
            await Wait.NextFrame;
        }
        // Its failure doesn't matter any more.
        await s_preloads.Settled();
    }

    /// <summary>A lesson takes some frames to end, and nothing on the screen can do without the player meanwhile.</summary>
    static async Task EndLessons()
    {
        var ending = TutorialSystem.Clear();
        while (!ending.IsCompleted)
        {
            // What it asks of a server that is lost, also only now, would wait for the next login.
            if (Connection.Current is { CurrentState: not GameConnection.State.Ready })
                await Connection.DisconnectKeepingProfile();
            await Wait.NextFrame;
        }
        await ending;
    }

    /// <summary>Nobody hears of anything any more, nor is called when a time has come.</summary>
    internal static void ClearCallbacks()
    {
        EventManager.Instance.Clear();
        Module.ClearAllEventListeners();
        VornSchedule.Instance.ClearAllSchedules();
    }

    /// <summary>Only what is persistent stays.</summary>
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

    /// <summary>
    /// Whatever was begun while the device's clock was ahead would take that much longer. A new login puts it right, before server and client have made two different things of a click.
    /// A clock that jumps ahead gets none: the computer may only have slept, and a login ends the streak of a race. The server just hears how late it is, now and then.
    /// </summary>
    static void WatchClock()
    {
        var latest = GameTime.realtime;
        var told = latest;
        VornSchedule.Instance.OnUpdate.Follow(() =>
        {
            var now = GameTime.realtime;
            if (latest - now > ServerProfile.ClockTolerance)
                RestartGame().Forget();
            else if (now - told > ServerProfile.ClockTolerance)
            {
                told = now;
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
