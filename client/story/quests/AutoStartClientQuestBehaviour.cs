namespace Corvane.Story;

/// <summary>Starts a quest automatically as soon as its requirements are met. Derived classes override <see cref="AutoStart"/> to prevent that.</summary>
public class AutoStartClientQuestBehaviour(QuestBaseData data, QuestProgress? progress) : ClientQuestBehaviour(data, progress)
{
    IAwaitable? _prerequisitesAwaitable;

    /// <summary>Raised when all requirements of a quest are met, before the quest starts.</summary>
    public readonly record struct CanStartEvent(AutoStartClientQuestBehaviour quest) : EventManager.IEvent;

    public override void Init()
    {
        base.Init();
        TryAutoStart();
    }

    public override void UpdateProgress(QuestProgress? quest)
    {
        base.UpdateProgress(quest);
        // A persistent quest, such as the daily one, starts again after it has ended.
        if (data.persistent)
            TryAutoStart();
    }

    public override void Dispose()
    {
        Utils.Take(ref _prerequisitesAwaitable)?.Cancel(OnPrerequisitesCompleted);
        base.Dispose();
    }

    protected virtual Task AutoStart() => StartQuest();

    void TryAutoStart()
    {
        if (running || IsDisposed || _prerequisitesAwaitable != null)
            return;
        // The last start of a persistent quest mustn't prevent the next one.
        ResetStarted();
        _prerequisitesAwaitable = Await.GetAwaiter(data);
        // If all requirements are already met, the quest starts immediately.
        _prerequisitesAwaitable.OnCompleted(OnPrerequisitesCompleted);
    }

    void OnPrerequisitesCompleted()
    {
        _prerequisitesAwaitable = null;
        if (IsDisposed)
            return;
        EventManager.Instance.Dispatch(new CanStartEvent(this));
        AutoStart().Forget();
    }
}
