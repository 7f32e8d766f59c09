namespace Corvane.Story;

/// <summary>Controls one quest in the client: notices when it can be completed, and starts and completes it.</summary>
/// <remarks>Overrides of <see cref="Init"/>, <see cref="UpdateProgress"/> and <see cref="Dispose"/> must call the base method. The others needn't.</remarks>
public class ClientQuestBehaviour(QuestBaseData data, QuestProgress? progress) : IDisposable
{
    /// <summary>How long a quest's icon is visible before it gets an exclamation mark, in seconds.</summary>
    const float NotifyDelay = 30;

    /// <summary>The modules on which the quest's tasks depend. Empty before <see cref="Init"/>.</summary>
    Module[] _modules = [];

    /// <summary>Whether the quest was started, its icon has appeared, and the player was notified that all tasks are done. Each happens only once.</summary>
    bool _started, _iconVisible, _canCompleteDispatched;

    /// <summary>The value of <see cref="CanComplete"/> at its last change.</summary>
    bool _canComplete;

    /// <summary>Raised when the quest's icon should get an exclamation mark.</summary>
    public event Action? OnNotifyEnabled;

    /// <summary>Raised with the new value of <see cref="CanComplete"/> when it changes while the quest is running.</summary>
    public event Action<ClientQuestBehaviour, bool>? OnCanCompleteChanged;

    public QuestBaseData data { get; } = data;

    /// <summary>The saved progress of the quest, or null if the quest isn't running.</summary>
    public QuestProgress? progress { get; private set; } = progress;

    public bool running => progress != null;

    public bool CanComplete => progress is { CanComplete: true };

    /// <summary>Whether the quest can be completed now, without a click of the player.</summary>
    public virtual bool CanAutoComplete => data.autoComplete && CanComplete;

    /// <summary>Whether the main screen shows an icon with which the player can start the quest.</summary>
    public virtual bool ShowIcon => false;

    /// <summary>Whether the quest's icon has an exclamation mark.</summary>
    public bool NotifyEnabled { get; set; }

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
        if (IsDisposed || _modules.Length > 0)
            return;
        var types = data.elements.Select(step => step.ModuleType).OfType<Type>().Distinct();
        _modules = [.. types.Select(type => Profile.current!.GetModule(type, readOnly: true))];
        foreach (var module in _modules)
            module.OnChange += CheckCanComplete;
    }

    public virtual void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        foreach (var module in _modules)
            module.OnChange -= CheckCanComplete;
        GC.SuppressFinalize(this);
    }

    /// <summary>Called after each change of the player's quests while the quest is running, and with null when it has ended.</summary>
    public virtual void UpdateProgress(QuestProgress? quest)
    {
        progress = quest;
        CheckCanComplete();
    }

    /// <summary>Called when the player clicks the quest's icon or its button in the journal.</summary>
    /// <returns>A task that completes when all scenarios and screens that the click opens have ended.</returns>
    public virtual Task OnIconClick() => Task.CompletedTask;

    /// <summary>Completes the quest and gives the player its rewards. Does nothing if tasks are left.</summary>
    public virtual Task Complete() => CanComplete ? CompleteQuest() : Task.CompletedTask;

    /// <summary>Returns whether to notify the player that all tasks are done. Returns true only once, so that there is only one notification.</summary>
    public bool NeedNotifyCanComplete()
    {
        if (_canCompleteDispatched || !CanComplete)
            return false;
        _canCompleteDispatched = true;
        return true;
    }

    /// <summary>Tells the quest that its icon is visible now. After a while, the icon gets an exclamation mark.</summary>
    public async Task SetIconVisible()
    {
        if (_iconVisible)
            return;
        _iconVisible = true;
        await NotifyDelay;
        if (IsDisposed)
            return;
        NotifyEnabled = true;
        OnNotifyEnabled?.Invoke();
    }

    /// <summary>Called when all tasks of the quest are done.</summary>
    protected virtual void OnCanComplete() { }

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

    /// <summary>Allows the quest to be started again after it was completed.</summary>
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
