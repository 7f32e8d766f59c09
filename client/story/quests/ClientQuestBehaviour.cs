namespace Corvane.Story;

/// <summary>Controls one quest in the client: starts it, notices when its tasks are done, and completes it.</summary>
/// <remarks>Overrides of <see cref="Init"/>, <see cref="UpdateProgress"/> and <see cref="Dispose"/> must call the base method. The others needn't.</remarks>
public partial class ClientQuestBehaviour(QuestBaseData data, QuestProgress? progress) : IDisposable
{
    /// <summary>The modules on which the quest's tasks depend. Null before <see cref="Init"/>.</summary>
    Module[]? _modules;

    /// <summary>Whether the start of the quest was requested, so that this happens only once.</summary>
    bool _started;

    /// <summary>The last value of <see cref="CanComplete"/> that <see cref="CheckCanComplete"/> has seen. It can become false again.</summary>
    bool _canComplete;

    /// <summary>Whether the player was notified that all tasks are done. That happens only once.</summary>
    bool _canCompleteDispatched;

    /// <summary>Raised with the new value of <see cref="CanComplete"/> when it changes while the quest is running. Has no listeners yet.</summary>
    public event Action<ClientQuestBehaviour, bool>? OnCanCompleteChanged;

    public QuestBaseData data { get; } = data;

    /// <summary>The saved progress of the quest, or null if the quest isn't running.</summary>
    public QuestProgress? progress { get; private set; } = progress;

    public bool running => progress != null;

    public bool CanComplete => progress is { CanComplete: true };

    /// <summary>Whether the quest can be completed now, without a click of the player.</summary>
    public virtual bool CanAutoComplete => data.autoComplete && CanComplete;

    /// <summary>Whether the journal lists the quest while it runs.</summary>
    public virtual bool ShowInTodoList => true;

    /// <summary>Whether the quest started after the player last looked at the journal. False if the quest isn't running.</summary>
    public bool IsUnseen => progress is { } quest && quest.started > Stories.InstanceReadonly.lastSeenDate;

    /// <summary>Whether completing the quest opens a screen with thanks and rewards. Otherwise the caller animates the rewards.</summary>
    public virtual bool HasThanksPage => false;

    /// <summary>Whether this object is no longer used, because the quest has ended or the player has logged in again.</summary>
    public bool IsDisposed { get; private set; }

    /// <summary>Subscribes to the modules on which the quest's tasks depend. Repeated calls do nothing.</summary>
    public virtual void Init()
    {
        if (IsDisposed || _modules != null)
            return;
        var types = data.elements.Select(step => step.ModuleType).OfType<Type>().Distinct();
        _modules = [.. types.Select(type => Profile.current!.GetModule(type, readOnly: true))];
        foreach (var module in _modules)
            module.OnChange += CheckCanComplete;
    }

    /// <summary>Ends all subscriptions. Called when the quest has ended or the game restarts.</summary>
    public virtual void Dispose()
    {
        IsDisposed = true;
        foreach (var module in _modules ?? [])
            module.OnChange -= CheckCanComplete;
    }

    /// <summary>Called after each change of the player's quests while the quest is running, and with null when it has ended.</summary>
    public virtual void UpdateProgress(QuestProgress? quest)
    {
        progress = quest;
        CheckCanComplete();
    }

    /// <summary>Completes the quest and gives the player its rewards. Does nothing if tasks are left.</summary>
    public virtual Task Complete() => CanComplete ? CompleteQuest() : Task.CompletedTask;

    /// <summary>Returns whether to notify the player that all tasks are done. The caller must do so, because the next call returns false.</summary>
    public bool NeedNotifyCanComplete()
    {
        if (_canCompleteDispatched || !CanComplete)
            return false;
        _canCompleteDispatched = true;
        return true;
    }

    /// <summary>Called when all tasks are done.</summary>
    protected virtual void OnCanComplete() { }

    /// <summary>Requests the start of the quest. Further calls do nothing until the request fails or <see cref="ResetStarted"/> is called.</summary>
    protected async Task StartQuest()
    {
        if (_started)
            return;
        _started = true;
        try
        {
            await new Quests.StartQuest { quest = data };
        }
        catch
        {
            _started = false;
            throw;
        }
    }

    /// <summary>Lets <see cref="StartQuest"/> send another request. Persistent quests need this, because they start again after they have ended.</summary>
    protected void ResetStarted() => _started = false;

    protected async Task CompleteQuest() => await new Quests.CompleteQuest { questId = progress!.questId };

    void CheckCanComplete()
    {
        bool canComplete = CanComplete;
        if (canComplete == _canComplete)
            return;
        _canComplete = canComplete;
        if (canComplete)
            OnCanComplete();
        if (running)
            OnCanCompleteChanged?.Invoke(this, canComplete);
    }
}
