using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;

namespace Corvane.Story;

// Runs a stored tutorial, and stores in the profile that it was started, completed or aborted.
public static partial class TutorialSystem
{
    /// <summary>The rewards of the running tutorial, or null until this device has completed it. Its last texts may follow after that.</summary>
    /// <remarks>The counters leave the rewards out until the player has seen them, at the latest until the end of the tutorial.</remarks>
    static FakeStack? s_rewards;

    /// <summary>The running tutorial, or <see cref="TutorialId.None"/> if none is running or it isn't stored in the profile.</summary>
    static TutorialId currentId { get; set; }

    static Tutorial Module => Tutorial.InstanceReadonly;

    public static bool IsTutorialActive(TutorialId id) => id == currentId;

    /// <summary>Marks the running tutorial as completed. To keep it completed if the player quits during its last texts, call this before them.</summary>
    public static async Task CompleteTutorial(TutorialId id)
    {
        if (id != currentId)
            throw new AbortTutorialException($"Can't complete tutorial {id}. Current is {currentId}");
        if (Module.IsFinished(id))
            throw new AbortTutorialException($"Tutorial {id} already complete");
        var response = await new Tutorial.Complete { id = id };
        s_rewards = new FakeStack([.. response.rewards ?? []]).Fly();
    }

    /// <summary>Runs a tutorial as the current one: its steps, and then everything that follows its completion.</summary>
    static async Task TutorialWrapper(TutorialId id, Func<Task> tutorial)
    {
        currentId = id;
        using var reconnecting = new Finally(EventManager.Instance.AddHandler<GameConnection.Reconnect>(OnReconnect));
        using var end = new Finally(() =>
        {
            Utils.Take(ref s_rewards)?.Dispose();
            currentId = TutorialId.None;
        });
        await RunSteps(id, tutorial);
        // The profile resets the tutorial of an event that has ended. It starts again with the next event.
        if (Module.CanStart(id))
            throw new ClearTutorialException();
        await RunCompletion(id);
        TrackCompletion(id);
    }

    /// <summary>Runs the steps of a tutorial. If they end early, stores how, and passes the exception on.</summary>
    static async Task RunSteps(TutorialId id, Func<Task> tutorial)
    {
        var run = GameRun.Current;
        try
        {
            await Begin(id);
            await tutorial();
        }
        catch (SkipTutorialException)
        {
            // Skipped tutorials count as completed.
            if (Module.InProgress(id))
                await CompleteTutorial(id);
            TrackCompletion(id);
            throw;
        }
        catch (Exception failure) when (failure is ClearTutorialException || IsGameEnding(run, failure))
        {
            // Nothing is stored, so the next login decides whether the tutorial starts again.
            throw new ClearTutorialException();
        }
        catch
        {
            await TryAbort(id);
            throw;
        }
    }

    /// <summary>Returns whether a tutorial has failed because the game ends or restarts. Its requests then fail, since the connection is closed.</summary>
    static bool IsGameEnding(GameRun run, Exception failure) => run.IsOver || failure is SharedLogicException && Connection.Current == null;

    /// <summary>Stores that a tutorial has started, unless it is already in progress.</summary>
    static async Task Begin(TutorialId id)
    {
        if (!Module.InProgress(id))
            await new Tutorial.Start { id = id };
    }

    /// <summary>Stores that a tutorial has failed, so that it doesn't start again. Logs exceptions, since the caller is already handling another one.</summary>
    static async Task TryAbort(TutorialId id)
    {
        if (Profile.current != null && Module.InProgress(id))
            await Guard.RunAsync(async () => await new Tutorial.Abort { id = id });
    }

    /// <summary>Compares the running tutorial with the profile, which the server has just sent again.</summary>
    static void OnReconnect(GameConnection.Reconnect _)
    {
        bool isStarting = Connection.Current!.Requests.Any(request => request is Tutorial.Start start && start.id == currentId);
        if (isStarting)
            return;
        bool wasStartLost = Module.CanStart(currentId);
        bool wasFinishedHere = s_rewards != null;
        if (wasStartLost)
            new Tutorial.Start { id = currentId }.Run();
        else if (Module.IsFinished(currentId) && !wasFinishedHere)
            Skip();
    }

    static void TrackCompletion(TutorialId id)
    {
        if (FacebookPlatform.Service is { IsInitialized: true } facebook)
            facebook.LogAppEvent("fb_mobile_tutorial_completion", 1, new Dictionary<string, object> { [$"{id}"] = true, ["tutorial_type"] = $"{id}" });
    }
}
