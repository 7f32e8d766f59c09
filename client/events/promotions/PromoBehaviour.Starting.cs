using Corvane.Gui;

namespace Corvane.Events;

// Starts the promotion as soon as its requirements are met. If it has triggers, it then also needs an action of the player.
public partial class PromoBehaviour
{
    /// <summary>The queue that starts promotions one after another. Many promotions exclude each other, so the server would refuse the second one.</summary>
    static readonly PerRun<OperationQueue> Starts = new(() => new());

    /// <summary>The wait for the next unmet requirement. Null if the promotion isn't waiting.</summary>
    IAwaitable? _prerequisites;

    /// <summary>The triggers that started the promotion, for the server and analytics.</summary>
    PromoTriggers _activateTrigger;

    /// <summary>Whether a request to start the promotion is under way.</summary>
    protected bool CreateInProgress { get; private set; }

    protected virtual bool StartIsAvailable => promoState == PromoState.NotStarted;

    PromoPrerequisites Prerequisites => new(data);

    /// <summary>Starts the promotion after an action of the player, if its conditions are met. If it is already running, marks its page instead.</summary>
    /// <returns>A task that completes when the promotion has started. Null if it doesn't start, or if an earlier action is already starting it.</returns>
    public Task? CheckRequirementsAndStartPromo(PromoTriggers trigger)
    {
        if (HasProgressData)
            MarkTriggered();
        if (!CheckRequirements())
            return null;
        _activateTrigger |= trigger;
        return CreateInProgress ? null : StartPromo();
    }

    /// <summary>Returns whether the promotion can start now.</summary>
    protected virtual bool CheckRequirements() => data.Enabled && !HasProgressData && StartIsAvailable && Prerequisites.AreMet;

    /// <summary>Starts the promotion as soon as its first unmet requirement is met. If there are further ones, waits for these, too.</summary>
    void WaitToStart()
    {
        if (_prerequisites != null)
            return;
        _prerequisites = Prerequisites.WaitForNext();
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    void StopWaitingToStart() => Utils.Take(ref _prerequisites)?.Cancel(OnPrerequisitesCompleted);

    void ForgetTriggers() => _activateTrigger = 0;

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (CreateInProgress)
            return;
        if (CheckRequirements())
            StartPromo().Forget();
        else if (!HasProgressData && StartIsAvailable && !Prerequisites.AreMet)
            WaitToStart();
    }

    /// <summary>Starts the promotion on the server. Triggers that are reported in the same frame are included in the request.</summary>
    async Task StartPromo()
    {
        CreateInProgress = true;
        using var end = new Finally(() => CreateInProgress = false);
        await Starts.Value.AddIndependent(AskToStart);
    }

    /// <summary>Sends the request that starts the promotion.</summary>
    /// <returns>False if the promotion can't start any more, for example because another promotion that excludes it has just started. Not used.</returns>
    async Task<bool> AskToStart()
    {
        if (IsDisposed || Profile.current == null || !CheckRequirements())
            return false;
        await new Promotions.StartPromo { data = data, triggerId = _activateTrigger };
        if (IsDisposed)
            return false;
        ShowAgain();
        OnStart();
        return true;
    }
}
