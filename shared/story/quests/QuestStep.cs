namespace Corvane;

/// <summary>The base class of the tasks of quests.</summary>
/// <remarks>Some tasks count events and store the number. Others calculate their progress from the player's modules whenever it is read.</remarks>
public abstract class QuestStep : GameItemComponent
{
    /// <summary>The text of the task. Its key consists of the quest's key and the task's id, such as "StoryQuest.firstLoaves.X1".</summary>
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();

    /// <summary>Not used.</summary>
    public virtual bool allowOfflineCompletion => true;

    /// <summary>Whether a cheat can set the task's progress to its target. False if the progress is calculated instead of stored.</summary>
    public virtual bool CanForceReachTargetValue => true;

    /// <summary>The module whose changes make the client check whether the task is done, or null. Changes of <c>Quests</c> always do.</summary>
    public virtual Type? ModuleType => null;

    /// <summary>Whether the task would already be done if the quest started now. False for kinds of tasks that don't check this.</summary>
    public virtual bool AlreadyComplete => false;

    /// <summary>Returns the progress at which the task is done.</summary>
    public abstract float GetTargetValue(QuestStepProgress progress);

    public virtual float GetProgress(QuestStepProgress progress) => progress.progress;

    /// <summary>Called when the player completes the quest. Tasks to hand over items take them here.</summary>
    /// <param name="progress">The player's progress in the task.</param>
    /// <param name="force">Whether to accept a task that isn't done, instead of throwing an exception.</param>
    public virtual void CompleteStep(QuestStepProgress progress, bool force)
    {
        if (!force && !progress.CanComplete)
            throw new NotSupportedException("Quest is not complete");
    }

    /// <summary>Called when the quest starts. Some tasks store the current state of the game here, to measure their progress from it.</summary>
    public virtual void QuestStarted(QuestStepProgress progress) { }

    /// <summary>Returns the additional data of the task, such as a target that replaces the configured one, or null if there is none.</summary>
    protected static T? GetData<T>(QuestStepProgress progress) where T : class => progress.GetCustom<T>();
}
