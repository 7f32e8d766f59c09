namespace Corvane;

/// <summary>One task of a quest.</summary>
/// <remarks>Some count events and keep their number; others look at the player's modules whenever they are asked.</remarks>
public abstract class QuestStep : GameItemComponent
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();

    public virtual bool allowOfflineCompletion => true;

    /// <summary>It only counts, so developers may set the count.</summary>
    public virtual bool CanForceReachTargetValue => true;

    /// <summary>The module whose changes move the task, where no events do.</summary>
    public virtual Type? ModuleType => null;

    /// <summary>Nothing would be left to do if the quest began now.</summary>
    public virtual bool AlreadyComplete => false;

    public abstract float GetTargetValue(QuestStepProgress progress);

    public virtual float GetProgress(QuestStepProgress progress) => progress.progress;

    public virtual void CompleteStep(QuestStepProgress progress, bool force)
    {
        if (!force && !progress.CanComplete)
            throw new NotSupportedException("Quest is not complete");
    }

    public virtual void QuestStarted(QuestStepProgress progress) { }

    /// <summary>What the running quest sets in place of the configuration.</summary>
    protected static T? GetData<T>(QuestStepProgress progress) where T : class => progress.GetCustom<T>();
}
