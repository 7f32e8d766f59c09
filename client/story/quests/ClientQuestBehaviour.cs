namespace Corvane.Story;

/// <summary>Controls one quest in the client: notices when it can be completed, and starts and completes it.</summary>
public class ClientQuestBehaviour(QuestBaseData data, QuestProgress? progress) : IDisposable
{
    /// <summary>How long a quest's icon is visible before it gets an exclamation mark, in seconds.</summary>
    const float NotifyDelay = 30;

    readonly List<Action> _undos = [];
    bool _started, _disposed, _canComplete, _iconVisible, _canCompleteDispatched;

    /// <summary>Raised when the quest's icon should get an exclamation mark.</summary>
    public event Action? OnNotifyEnabled;

    public event Action<ClientQuestBehaviour, bool>? OnCanCompleteChanged;

    public QuestBaseData data { get; } = data;

    /// <summary>The saved progress of the quest, or null if the quest isn't running.</summary>
    public QuestProgress? progress { get; private set; } = progress;

    public bool NotifyEnabled { get; set; }

    public bool running => progress != null;

    public bool CanComplete => progress is { CanComplete: true };

    /// <summary>Whether the main screen shows an icon with which the player can start the quest.</summary>
    public virtual bool ShowIcon => false;

    /// <summary>Whether the journal lists the quest while it runs.</summary>
    public virtual bool ShowInTodoList => true;

    public virtual bool CanAutoComplete => data.autoComplete && CanComplete;

    /// <summary>Whether the quest started after the player last looked at the journal. False if the quest isn't running.</summary>
    public bool IsUnseen => progress is { } quest && quest.started > Stories.InstanceReadonly.lastSeenDate;

    /// <summary>Whether this object is no longer used, because the quest has ended or the player has logged in again.</summary>
    public bool IsDisposed => _disposed;

    /// <summary>Subscribes to the modules on which the quest's tasks depend. Repeated calls do nothing.</summary>
    public virtual void Init()
    {
        if (_disposed || _undos.Count > 0)
            return;
        foreach (var type in data.elements.Select(step => step.ModuleType).OfType<Type>().Distinct())
        {
            var module = Profile.current!.GetModule(type, readOnly: true);
            _undos.Add(() => module.OnChange -= CheckCanComplete);
            module.OnChange += CheckCanComplete;
        }
    }

    public virtual void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        _undos.ForEach(undo => undo());
        GC.SuppressFinalize(this);
    }

    public virtual void UpdateProgress(QuestProgress? quest)
    {
        progress = quest;
        CheckCanComplete();
    }

    /// <summary>Whether completing the quest opens a screen with thanks and rewards. Otherwise the caller animates the rewards.</summary>
    public virtual bool HasThanksPage => false;

    public virtual Task Complete() => CanComplete ? CompleteQuest() : Task.CompletedTask;

    /// <summary>Called when the player clicks the quest's icon or its button in the journal.</summary>
    /// <returns>A task that completes when all scenarios and screens that the click opens have ended.</returns>
    public virtual Task OnIconClick() => Task.CompletedTask;

    /// <summary>Returns whether to notify the player that all tasks are done. Returns true only once, so that there is only one notification.</summary>
    public bool NeedNotifyCanComplete()
    {
        if (_canCompleteDispatched || !CanComplete)
            return false;
        return _canCompleteDispatched = true;
    }

    /// <summary>Tells the quest that its icon is visible now. After a while, the icon gets an exclamation mark.</summary>
    public void SetIconVisible()
    {
        if (_iconVisible)
            return;
        _iconVisible = true;
        EnableNotifyLater().Forget();
    }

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

    protected async Task CompleteQuest() => await new Quests.CompleteQuest { questId = progress!.questId };

    /// <summary>Allows the quest to be started again after it was completed.</summary>
    protected void ResetStarted() => _started = false;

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

    async Task EnableNotifyLater()
    {
        await NotifyDelay;
        if (_disposed)
            return;
        NotifyEnabled = true;
        OnNotifyEnabled?.Invoke();
    }
}
