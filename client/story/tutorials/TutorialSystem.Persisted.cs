using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Story;

// Tutorials whose progress the profile remembers.
public static partial class TutorialSystem
{
    /// <summary>What the running tutorial has brought.</summary>
    static FakeStack? s_rewards;

    /// <summary>Ends what follows the last step, for a restart.</summary>
    static CancellationTokenSource? s_tokenSource;

    static TutorialId currentId { get; set; }

    static Tutorial Module => Tutorial.InstanceReadonly;

    public static bool IsTutorialActive(TutorialId id) => id == currentId;

    /// <summary>The player hasn't learned it, and nothing keeps it from starting. What it is about leads to it instead of opening.</summary>
    public static bool IsDue(TutorialId id) => !IsActiveOrLock() && Module.CanStart(id);

    /// <summary>Plays a tutorial that the player hasn't finished yet, now or when its turn comes.</summary>
    /// <param name="id">Under which the profile remembers it.</param>
    /// <param name="tutorial">Awaits its steps.</param>
    /// <param name="group">It may also start while only those of the group may.</param>
    public static async Task<Result> Start(TutorialId id, Func<Task> tutorial, TutorialGroup? group = null)
    {
        var result = await StartInternal(id, tutorial, group);
        if (result != Result.Pending)
            TryStartPending();
        return result;
    }

    /// <summary>The same for one that belongs to what the player does right now: it never waits. Its next chance comes when they do that again.</summary>
    public static Task<Result> StartNow(TutorialId id, Func<Task> tutorial) => IsActiveOrLock() ? FailedTask : Start(id, tutorial);

    /// <summary>One after another, as long as each of them ends well.</summary>
    public static async Task Start(IEnumerable<(TutorialId Id, Func<Task> Tutorial)> chain)
    {
        var result = Result.Finished;
        foreach (var (id, tutorial) in chain)
            if ((result = await StartInternal(id, tutorial)) != Result.Finished)
                break;
        if (result != Result.Pending)
            TryStartPending();
    }

    /// <summary>The player needs none of them. All that they would have brought is shown together.</summary>
    public static void Skip(params TutorialId[] ids) => SkipAll(ids).Forget();

    /// <summary>For tutorials that are done before their last words are said.</summary>
    public static async Task CompleteTutorial(TutorialId id)
    {
        if (id != currentId)
            throw new AbortTutorialException($"Can't complete tutorial {id}. Current is {currentId}");
        if (Module.IsFinished(id))
            throw new AbortTutorialException($"Tutorial {id} already complete");
        s_rewards = Hold((await new Tutorial.Complete { id = id }).rewards ?? []);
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

    /// <summary>Tells the profile how it goes.</summary>
    static async Task TutorialWrapper(TutorialId id, Func<Task> tutorial)
    {
        currentId = id;
        bool isTold = false, isPassed = false;
        EventManager.Instance.AddHandler<GameConnection.Reconnect>(OnReconnect);
        try
        {
            await Begin(id);
            await tutorial();
            // An event that has ended meanwhile teaches anew when it comes again.
            if (Module.CanStart(id))
                throw new ClearTutorialException();
            isTold = true;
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
        catch (SharedLogicException) when (Connection.Current == null)
        {
            // The game has let go of its server, so it ends.
            throw new ClearTutorialException();
        }
        catch (Exception failure) when (failure is not ClearTutorialException)
        {
            // Whoever has seen all of it doesn't lose it: the next start of the game decides.
            if (!isTold)
                await TryAbort(id);
            throw;
        }
        finally
        {
            if (isPassed && FacebookPlatform.Service is { IsInitialized: true } facebook)
                facebook.LogAppEvent("fb_mobile_tutorial_completion", 1, new Dictionary<string, object> { [id.ToString()] = true, ["tutorial_type"] = id.ToString() });
            s_rewards?.Dispose();
            (s_rewards, currentId) = (null, TutorialId.None);
            EventManager.Instance.RemoveHandler<GameConnection.Reconnect>(OnReconnect);
        }
    }

    /// <summary>One that was broken off has begun already.</summary>
    static async Task Begin(TutorialId id)
    {
        if (!Module.InProgress(id))
            await new Tutorial.Start { id = id };
    }

    /// <summary>The server hears of it when it has answered to something else, or when the player is logged in again.</summary>
    static bool IsBeginning(TutorialId id) => Connection.Current!.Requests.Any(request => request is Tutorial.Start start && start.id == id);

    /// <summary>Until all is done that follows the last step, or the game starts anew.</summary>
    static async Task RunCompletion(TutorialId id)
    {
        using var source = s_tokenSource = new();
        try
        {
            var completion = CompleteTutorialWrapper(id, source.Token);
            await Task.WhenAny(completion, WaitForCancel(source.Token));
            completion.Forget();
            if (!Module.IsFinished(id))
                throw source.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"{id} could not be completed");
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
        // A new level's gifts are still on their way to the counters.
        await TutorialSteps.Condition(() => !DropSystem.Active);
        if (!token.IsCancellationRequested)
            await ShowRewards(rewards, AwardsScreen.Learned);
    }

    /// <summary>A new level is celebrated at once.</summary>
    static async Task TutorialShowAutoScreens(CancellationToken token)
    {
        while (AutoScreenSystem.TryShowScreen() is { IsCompleted: false } shown)
        {
            TutorialBehaviour.Instance.LockScreen(false);
            await shown;
            // The tutorial has ended meanwhile, and with it all locks.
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

    /// <summary>A failure here must not hide the one that led here.</summary>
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

    /// <summary>What the server remembers may be older than the tutorial, or come from another device. One that is done here only shows what it has brought.</summary>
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

    /// <summary>The counters leave them out until the player has seen them.</summary>
    static FakeStack Hold(IEnumerable<ItemStack> rewards) => new FakeStack([.. rewards]).Fly();

    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(rewards.items, AwardsScreen.Neighbour, held: rewards, description: words));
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
                rewards.AddRange((await new Tutorial.Complete { id = id }).rewards ?? []);
            }
        }
        // The one that is being left would take them with it.
        while (IsAnyActiveOrPending(ids))
            await 0f;
        if (rewards.Count > 0)
            await ShowRewards(Hold(rewards));
    }
}
