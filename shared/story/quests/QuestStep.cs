namespace Corvane;

/// <summary>The base class of the tasks of quests.</summary>
/// <remarks>Some tasks count events and store the number. Others calculate their progress from the player's modules whenever it is read.</remarks>
public abstract class QuestStep : GameItemComponent
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();

    public virtual bool allowOfflineCompletion => true;

    /// <summary>Whether a cheat can set the task's progress to its target. False if the progress is calculated instead of stored.</summary>
    public virtual bool CanForceReachTargetValue => true;

    /// <summary>The module whose changes make the client check whether the task is done, or null. Changes of <c>Quests</c> always do.</summary>
    public virtual Type? ModuleType => null;

    /// <summary>Whether the task would already be done if the quest started now. Always false, except for a <see cref="HaveCityBuildingsStep"/>.</summary>
    public virtual bool AlreadyComplete => false;

    public abstract float GetTargetValue(QuestStepProgress progress);

    public virtual float GetProgress(QuestStepProgress progress) => progress.progress;

    public virtual void CompleteStep(QuestStepProgress progress, bool force)
    {
        if (!force && !progress.CanComplete)
            throw new NotSupportedException("Quest is not complete");
    }

    public virtual void QuestStarted(QuestStepProgress progress) { }

    /// <summary>Returns the additional data of the task, such as a target that replaces the configured one, or null if there is none.</summary>
    protected static T? GetData<T>(QuestStepProgress progress) where T : class => progress.GetCustom<T>();
}
