using Corvane.Gui;

namespace Corvane.Events;

// Starts the promotion when its requirements are met. WaitToStart waits for them. But if the promotion has triggers, it starts only after an action of the
// player: PromoSystem.CheckTriggers then calls CheckRequirementsAndStartPromo.
public partial class PromoBehaviour
{
    /// <summary>The queue that starts promotions one after another. Many promotions exclude each other, so the server would refuse the second one.</summary>
    static readonly PerRun<OperationQueue> Starts = new(() => new());

    /// <summary>The wait for the next unmet requirement. Null if the promotion isn't waiting.</summary>
    IAwaitable? _prerequisites;

    /// <summary>The triggers that started the promotion, for the server and analytics.</summary>
    PromoTriggers _activateTrigger;

    /// <summary>Whether the promotion is being started, from the moment when it joins the queue.</summary>
    protected bool CreateInProgress { get; private set; }

    protected virtual bool StartIsAvailable => promoState == PromoState.NotStarted;

    /// <summary>Whether the promotion can start as soon as its requirements are met.</summary>
    bool MayStart => !HasProgressData && StartIsAvailable;

    PromoPrerequisites Prerequisites => new(data);

    /// <summary>Starts the promotion after an action of the player, if it can start now. If it is already running, marks its page instead.</summary>
    /// <returns>A task that completes when the promotion has started. Null if this call doesn't start it.</returns>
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
    protected virtual bool CheckRequirements() => data.Enabled && MayStart && Prerequisites.AreMet;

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
        else if (MayStart && !Prerequisites.AreMet)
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
