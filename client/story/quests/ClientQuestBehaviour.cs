using Corvane.Modules;

namespace Corvane.Story;

/// <summary>What a quest does on the player's side: it tells when it can be completed, and who waits with it.</summary>
public class ClientQuestBehaviour : IDisposable
{
    /// <summary>After so many seconds somebody who waits draws attention.</summary>
    const float Patience = 30;

    readonly List<Action> _undos = [];
    bool _started, _disposed, _canComplete, _iconVisible, _canCompleteDispatched;

    public ClientQuestBehaviour(QuestBaseData data, QuestProgress? progress)
    {
        this.data = data;
        this.progress = progress;
    }

    /// <summary>Who waits with it draws attention from now on.</summary>
    public event Action? OnNotifyEnabled;

    public event Action<ClientQuestBehaviour, bool>? OnCanCompleteChanged;

    public QuestBaseData data { get; }

    /// <summary>None while the player doesn't work on it.</summary>
    public QuestProgress? progress { get; private set; }

    public bool NotifyEnabled { get; set; }

    public bool running => progress != null;

    public bool CanComplete => progress is { CanComplete: true };

    /// <summary>Somebody waits with it on the main screen.</summary>
    public virtual bool ShowIcon => false;

    /// <summary>The journal lists it while it runs.</summary>
    public virtual bool ShowInTodoList => true;

    public virtual bool CanAutoComplete => data.autoComplete && CanComplete;

    /// <summary>It began after the player last looked into the journal.</summary>
    public bool IsUnseen => progress is { } quest && quest.started > Stories.InstanceReadonly.lastSeenDate;

    /// <summary>Another login has its own.</summary>
    public bool IsDisposed => _disposed;

    /// <summary>Follows the modules that its tasks look at. Calling it again changes nothing.</summary>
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

    /// <summary>A page of its own thanks for it, and lets the awards fly.</summary>
    public virtual bool HasThanksPage => false;

    /// <summary>Thanks for it, if everything is done.</summary>
    public virtual Task Complete() => CanComplete ? CompleteQuest() : Task.CompletedTask;

    /// <summary>The player turns to who waits with it.</summary>
    /// <returns>Ends when they are done with it.</returns>
    public virtual Task OnIconClick() => Task.CompletedTask;

    /// <summary>True once, when it can be completed.</summary>
    public bool NeedNotifyCanComplete()
    {
        if (_canCompleteDispatched || !CanComplete)
            return false;
        return _canCompleteDispatched = true;
    }

    /// <summary>Somebody stands there with it.</summary>
    public void SetIconVisible()
    {
        if (_iconVisible)
            return;
        _iconVisible = true;
        BecomeImpatient().Forget();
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

    /// <summary>It may be started once more.</summary>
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

    async Task BecomeImpatient()
    {
        await Patience;
        if (_disposed)
            return;
        NotifyEnabled = true;
        OnNotifyEnabled?.Invoke();
    }
}
