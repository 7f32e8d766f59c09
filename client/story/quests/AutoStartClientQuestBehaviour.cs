namespace Corvane.Story;

/// <summary>A quest that begins as soon as nothing stands in the way.</summary>
public class AutoStartClientQuestBehaviour(QuestBaseData data, QuestProgress? progress) : ClientQuestBehaviour(data, progress)
{
    IAwaitable? _prerequisites;

    /// <summary>Nothing stands in the quest's way any more.</summary>
    public readonly record struct CanStartEvent(AutoStartClientQuestBehaviour quest) : EventManager.IEvent;

    public override void Init()
    {
        base.Init();
        if (!running)
            TryAutoStart();
    }

    public override void UpdateProgress(QuestProgress? quest)
    {
        base.UpdateProgress(quest);
        if (!running && data.persistent)
            TryAutoStart();
    }

    public override void Dispose()
    {
        _prerequisites?.Cancel(OnPrerequisitesCompleted);
        _prerequisites = null;
        base.Dispose();
    }

    protected virtual Task AutoStart() => StartQuest();

    void TryAutoStart()
    {
        if (running || IsDisposed || _prerequisites != null)
            return;
        ResetStarted();
        // What is met already calls back at once, and must find nothing to wait for.
        var prerequisites = Await.GetAwaiter(data);
        if (prerequisites.IsCompleted)
        {
            OnPrerequisitesCompleted();
            return;
        }
        _prerequisites = prerequisites;
        prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (IsDisposed)
            return;
        EventManager.Instance.Dispatch(new CanStartEvent(this));
        AutoStart().Forget();
    }
}
