using Corvane.Gui;

namespace Corvane.Events;

// Starts the promotion. If it has triggers, it starts after an action of the player: PromoSystem.CheckTriggers calls CheckRequirementsAndStartPromo.
// Otherwise, it starts as soon as its requirements are met: WaitToStart waits for them.
public partial class PromoBehaviour
{
    /// <summary>The queue that starts promotions one after another. Many promotions exclude each other, so the server would refuse the second one.</summary>
    static readonly PerRun<OperationQueue> Starts = new(() => new());

    /// <summary>The wait for the next unmet requirement. Null if the promotion isn't waiting.</summary>
    IAwaitable? _prerequisites;

    /// <summary>The triggers of the current run, for the server and analytics. <see cref="Restart"/> removes them.</summary>
    PromoTriggers _activateTrigger;

    /// <summary>Whether the promotion is being started, from the moment when it joins the queue.</summary>
    protected bool CreateInProgress { get; private set; }

    protected virtual bool StartIsAvailable => promoState == PromoState.NotStarted;

    /// <summary>Whether the promotion isn't running, but can still run if its requirements are met.</summary>
    bool HasRunAhead => !HasProgressData && StartIsAvailable;
    PromoPrerequisites Prerequisites => new(data);

    /// <summary>Starts the promotion after an action of the player, if it can start now. If it is already running, marks its page instead.</summary>
    /// <returns>A task that completes when the promotion has started. It is already completed if this call doesn't start the promotion.</returns>
    public Task CheckRequirementsAndStartPromo(PromoTriggers trigger)
    {
        if (HasProgressData)
            MarkTriggered();
        else if (CheckRequirements())
        {
            _activateTrigger |= trigger;
            if (!CreateInProgress)
                return StartPromo();
        }
        return Task.CompletedTask;
    }

    /// <summary>Returns whether the promotion can start now. Subclasses add their own conditions.</summary>
    protected virtual bool CheckRequirements() => data.Enabled && HasRunAhead && Prerequisites.AreMet;

    /// <summary>Starts the promotion as soon as its first unmet requirement is met. If there are further ones, waits for these, too.</summary>
    void WaitToStart()
    {
        if (_prerequisites != null)
            return;
        _prerequisites = Prerequisites.WaitForNext();
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    void StopWaitingToStart() => Utils.Take(ref _prerequisites)?.Cancel(OnPrerequisitesCompleted);

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (CreateInProgress)
            return;
        if (CheckRequirements())
            StartPromo().Forget();
        else if (HasRunAhead && !Prerequisites.AreMet)
            WaitToStart();
    }

    async Task StartPromo()
    {
        CreateInProgress = true;
        using var end = new Finally(() => CreateInProgress = false);
        bool hasStarted = await Starts.Value.AddIndependent(SendStart);
        if (!hasStarted || IsDisposed)
            return;
        ShowAgain();
        OnStart();
    }

    /// <summary>Asks the server to start the promotion. The queue calls this in a later frame, so the request contains all triggers of this frame.</summary>
    /// <returns>False if the promotion can't start any more, for example because another promotion that excludes it has just started.</returns>
    async Task<bool> SendStart()
    {
        if (IsDisposed || Profile.current == null || !CheckRequirements())
            return false;
        await new Promotions.StartPromo { data = data, triggerId = _activateTrigger };
        return true;
    }
}
