using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Story;

// Tutorials whose progress is stored in the player's profile.
public static partial class TutorialSystem
{
    /// <summary>The rewards that the running tutorial has already given, or null. The counters leave them out until the player has seen them.</summary>
    static FakeStack? s_rewards;

    /// <summary>Cancels <see cref="RunCompletion"/> when the game restarts. Null while no tutorial is being completed.</summary>
    static CancellationTokenSource? s_tokenSource;

    /// <summary>The running tutorial, or <see cref="TutorialId.None"/> if none is running or it isn't stored in the profile.</summary>
    static TutorialId currentId { get; set; }

    static Tutorial Module => Tutorial.InstanceReadonly;

    public static bool IsTutorialActive(TutorialId id) => id == currentId;

    /// <summary>Returns whether a tutorial can start now and the player hasn't seen it. Buildings then start it instead of opening their screen.</summary>
    public static bool IsDue(TutorialId id) => !IsActiveOrLock() && Module.CanStart(id);

    /// <summary>Starts a tutorial, unless the player has finished it. If another tutorial is running or a lock forbids it, it starts later.</summary>
    /// <param name="id">The id under which the profile stores the tutorial's progress.</param>
    /// <param name="tutorial">Runs all steps of the tutorial.</param>
    /// <param name="group">The group of the tutorial. It can also start while a lock allows only this group.</param>
    public static async Task<Result> Start(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null)
    {
        var result = await StartInternal(id, tutorial, group);
        if (result != Result.Pending)
            TryStartPending();
        return result;
    }

    /// <summary>Starts a tutorial about what the player is doing right now. If it can't start immediately, it doesn't start later either.</summary>
    public static Task<Result> StartNow(TutorialId id, Func<Task> tutorial) => IsActiveOrLock() ? FailedTask : Start(id, tutorial);

    /// <summary>Starts several tutorials, one after another. Stops if one of them fails or is skipped.</summary>
    public static async Task Start(IEnumerable<(TutorialId Id, Func<Task> Tutorial)> chain)
    {
        var result = Result.Finished;
        foreach (var (id, tutorial) in chain)
        {
            result = await StartInternal(id, tutorial);
            if (result != Result.Finished)
                break;
        }
        if (result != Result.Pending)
            TryStartPending();
    }

    /// <summary>Marks tutorials as completed without showing them. Then shows their rewards on one screen.</summary>
    public static void Skip(params TutorialId[] ids) => SkipAll(ids).Forget();

    /// <summary>Marks the running tutorial as completed. To keep it completed if the player quits during its last texts, call this before them.</summary>
    public static async Task CompleteTutorial(TutorialId id)
    {
        if (id != currentId)
            throw new AbortTutorialException($"Can't complete tutorial {id}. Current is {currentId}");
        if (Module.IsFinished(id))
            throw new AbortTutorialException($"Tutorial {id} already complete");
        var response = await new Tutorial.Complete { id = id };
        s_rewards = Hold(response.rewards ?? []);
    }

    static Task<Result> StartInternal(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null)
    {
        if (id == TutorialId.None || Module.IsFinished(id))
            return FinishedTask;
        if (IsActiveOrPending(id))
            return PendingTask;
        Task Wrapped() => TutorialWrapper(id, tutorial);
        return active || !IsAllowed(id, group) ? Append(Wrapped, id) : Start(Wrapped, throwOnException: false, tryStartPending: false);
    }

    /// <summary>Runs a tutorial, and stores in the profile that it has started, was completed or was aborted.</summary>
    static async Task TutorialWrapper(TutorialId id, Func<Task> tutorial)
    {
        var run = GameRun.Current;
        currentId = id;
        bool hasSeenAllSteps = false, isPassed = false;
        EventManager.Instance.AddHandler<GameConnection.Reconnect>(OnReconnect);
        try
        {
            await Begin(id);
            await tutorial();
            // The profile resets the tutorial of an event that has ended. It starts again with the next event.
            if (Module.CanStart(id))
                throw new ClearTutorialException();
            hasSeenAllSteps = true;
            await RunCompletion(id);
            isPassed = true;
        }
        catch (SkipTutorialException)
        {
            if (Module.InProgress(id))
                await CompleteTutorial(id);
            isPassed = true;
            throw;
        }
        catch (Exception failure) when (IsRestart(failure))
        {
            throw new ClearTutorialException();
        }
        catch (Exception failure) when (failure is not ClearTutorialException)
        {
            // If only the completion has failed, the tutorial stays in progress. The next login aborts or resets it.
            if (!hasSeenAllSteps)
                await TryAbort(id);
            throw;
        }
        finally
        {
            if (isPassed)
                TrackCompletion(id);
            s_rewards?.Dispose();
            s_rewards = null;
            currentId = TutorialId.None;
            EventManager.Instance.RemoveHandler<GameConnection.Reconnect>(OnReconnect);
        }

        // When the game ends or restarts, requests fail because the connection is closed.
        bool IsRestart(Exception failure) => run.IsOver || failure is SharedLogicException && Connection.Current == null;
    }

    static void TrackCompletion(TutorialId id)
    {
        if (FacebookPlatform.Service is not { IsInitialized: true } facebook)
            return;
        facebook.LogAppEvent("fb_mobile_tutorial_completion", 1, new Dictionary<string, object>
        {
            [id.ToString()] = true,
            ["tutorial_type"] = id.ToString()
        });
    }

    /// <summary>Stores in the profile that a tutorial has started, unless it is already in progress.</summary>
    static async Task Begin(TutorialId id)
    {
        if (!Module.InProgress(id))
            await new Tutorial.Start { id = id };
    }

    /// <summary>Returns whether the request that starts a tutorial is still waiting for the server's response.</summary>
    static bool IsBeginning(TutorialId id) => Connection.Current!.Requests.Any(request => request is Tutorial.Start start && start.id == id);

    /// <summary>Completes a tutorial after its last step, and shows its rewards, unless the game restarts.</summary>
    static async Task RunCompletion(TutorialId id)
    {
        using var source = new CancellationTokenSource();
        s_tokenSource = source;
        try
        {
            var completion = CompleteTutorialWrapper(id, source.Token);
            await Task.WhenAny(completion, WaitForCancel(source.Token));
            completion.Forget();
            if (Module.IsFinished(id))
                return;
            throw source.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
        }
        finally
        {
            source.Cancel();
            s_tokenSource = null;
        }
    }

    static async Task CompleteTutorialWrapper(TutorialId id, CancellationToken token)
    {
        if (!token.IsCancellationRequested && !Module.IsFinished(id))
            await CompleteTutorial(id);
        if (!token.IsCancellationRequested)
            await TutorialSteps.WaitForAllServerRequests();
        if (!token.IsCancellationRequested)
            await TutorialShowAutoScreens(token);
        if (token.IsCancellationRequested || s_rewards is not { items.Length: > 0 } rewards)
            return;
        // Other rewards, such as those for a new level, may still be flying to the counters.
        await TutorialSteps.Condition(() => !DropSystem.Active);
        if (!token.IsCancellationRequested)
            await ShowRewards(rewards, AwardsScreen.Learned);
    }

    /// <summary>Shows the screens that open automatically after a tutorial, such as the one for a new level.</summary>
    static async Task TutorialShowAutoScreens(CancellationToken token)
    {
        while (AutoScreenSystem.TryShowScreen() is { IsCompleted: false } shown)
        {
            TutorialBehaviour.Instance.LockScreen(false);
            await shown;
            // If the tutorial has ended in the meantime, the screen must not be locked again.
            if (token.IsCancellationRequested)
                return;
            TutorialBehaviour.Instance.LockScreen(true);
        }
    }

    static async Task WaitForCancel(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
            await 0f;
    }

    /// <summary>Stores in the profile that a tutorial was aborted. Only logs exceptions, since the caller is already handling another one.</summary>
    static async Task TryAbort(TutorialId id)
    {
        if (Profile.current == null || !Module.InProgress(id))
            return;
        try
        {
            await new Tutorial.Abort { id = id };
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>Stores the start of the running tutorial again if a reconnection has lost it. Skips the tutorial if another device has completed it.</summary>
    static void OnReconnect(GameConnection.Reconnect _)
    {
        if (currentId == TutorialId.None || Module.InProgress(currentId) || IsBeginning(currentId))
            return;
        if (Module.IsFinished(currentId))
        {
            if (s_rewards == null)
                Skip();
        }
        else
            new Tutorial.Start { id = currentId }.Run();
    }

    /// <summary>Hides rewards from the counters until the returned stack is disposed.</summary>
    static FakeStack Hold(IEnumerable<ItemStack> rewards) => new FakeStack([.. rewards]).Fly();

    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(
            new AwardsScreen.Gift(rewards.items, AwardsScreen.DefaultPerson, held: rewards, description: words));
        return active ? opening.AllowInTutorial() : opening.WaitForClose();
    }

    static async Task SkipAll(TutorialId[] ids)
    {
        var rewards = new List<ItemStack>();
        foreach (var id in ids)
        {
            if (IsTutorialActive(id))
                Skip();
            else if (!Module.IsFinished(id))
            {
                await Begin(id);
                var response = await new Tutorial.Complete { id = id };
                rewards.AddRange(response.rewards ?? []);
            }
        }
        // Wait for the end of a running tutorial: it would close the screen with the rewards.
        while (IsAnyActiveOrPending(ids))
            await 0f;
        if (rewards.Count > 0)
            await ShowRewards(Hold(rewards));
    }
}
