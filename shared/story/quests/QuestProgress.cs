using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of a running quest, with the progress of each of its tasks.</summary>
/// <remarks>The quest's record determines the subclass: see <see cref="QuestBaseData.ProfileQuestType"/>.</remarks>
[SharedSerializable, InitializeType]
public partial class QuestProgress
{
    // Profiles don't contain the name of the subclass, so the serializer gets it from the quest's record. Without a record, the progress is dropped.
    static QuestProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<QuestProgress, ItemId>(
            nameof(dataId), id => DroppedContent.Find<QuestBaseData>(id)?.ProfileQuestType));

    /// <summary>The id of the quest's record.</summary>
    public ItemId dataId { get; internal set; }

    /// <summary>The id under which <see cref="Quests"/> stores this progress while the quest is running.</summary>
    public QuestId questId { get; internal set; }

    public Timestamp started { get; internal set; }

    /// <summary>The stored progress of the tasks. Read it with <see cref="GetStep"/>, which also works for tasks without stored progress.</summary>
    public FileIdCollection<QuestStepProgress> steps
    {
        get => field ??= new();
        internal set;
    }

    public QuestBaseData data => GameData.As<QuestBaseData>(dataId, throwOnNotFound: true)!;

    /// <summary>Whether all tasks are done.</summary>
    public bool CanComplete
    {
        get
        {
            foreach (var step in data.elements)
                if (!GetStep(step).CanComplete)
                    return false;
            return true;
        }
    }

    /// <summary>The completion time to store if the player completes the quest now. For a daily quest, it can be on an earlier day.</summary>
    public virtual Timestamp CompletionTime => Timestamp.Now;

    /// <summary>The next repetition of this quest, if the player has already begun it. Otherwise null.</summary>
    public virtual QuestProgress? Next => null;

    /// <inheritdoc cref="GetStep"/>
    public QuestStepProgress this[FileId step] =>
        GetStep(data[step] ?? throw new KeyNotFoundException($"{data} has no step {(int)step}"));

    public void Init(QuestBaseData quest) => dataId = quest.itemId;

    /// <summary>Notifies all tasks that the quest has started, so that they can store their initial state.</summary>
    public void Start()
    {
        foreach (var step in data.elements)
            Change(step, static progress => progress.QuestStarted());
    }

    /// <summary>Returns the sum of the progress of all tasks. Screens show it in relation to <see cref="GetTargetValue"/>.</summary>
    public float GetProgress() => data.elements.Sum(step => GetStep(step).GetProgress());

    /// <summary>Returns the sum of the targets of all tasks.</summary>
    public float GetTargetValue() => data.elements.Sum(step => GetStep(step).GetTargetValue());

    /// <summary>Returns the first task that isn't done, or null if all are.</summary>
    public QuestStepProgress? GetFirstUncompletedStep() => data.elements.Select(GetStep).FirstOrDefault(step => !step.CanComplete);

    /// <summary>Returns the progress of the first task of the given type, or null if the quest has none.</summary>
    public QuestStepProgress? GetProgressFor<T>() where T : QuestStep =>
        data.elements.OfType<T>().FirstOrDefault() is { } step ? GetStep(step) : null;

    /// <summary>Finishes all tasks that only count events. Used by developers.</summary>
    public void ForceReachTargetValue()
    {
        foreach (var step in data.elements)
            if (step.CanForceReachTargetValue && !GetStep(step).CanComplete)
                Change(step, static progress => progress.progress = progress.GetTargetValue());
    }

    /// <summary>Takes the items that the quest's tasks ask for, and gives the player the awards.</summary>
    /// <param name="force">Whether to complete the quest even if a task isn't done.</param>
    /// <returns>True. If the quest can't be completed, this method throws, and the player's request fails.</returns>
    public bool CompleteRequest(bool force) => data.CompleteRequest(this, force);

    /// <summary>Returns the progress of a task. Use <see cref="Change"/> to change it.</summary>
    public virtual QuestStepProgress GetStep(QuestStep step) => Find(steps, step);

    /// <summary>Changes the progress of a task, and stores it.</summary>
    public void Change(QuestStep step, Action<QuestStepProgress> change)
    {
        var progress = GetStep(step);
        change(progress);
        Store(progress);
    }

    /// <summary>Returns the task progress to which new events are added. After changing it, call <see cref="Store"/>.</summary>
    /// <remarks>Differs from <see cref="GetStep"/> only while an earlier day's quest waits to be collected: events then count for <see cref="Next"/>.</remarks>
    public virtual QuestStepProgress GetCountingStep(QuestStep step) => GetStep(step);

    /// <summary>Stores the progress of a task after a change. The progress must come from <see cref="GetStep"/> or <see cref="GetCountingStep"/>.</summary>
    public virtual void Store(QuestStepProgress progress) => steps[progress.step.fileId] = progress;

    /// <summary>Returns the stored progress of a task, or an empty one.</summary>
    /// <param name="steps">The stored progress of all tasks, or null if there is none.</param>
    /// <param name="step">The task.</param>
    protected static QuestStepProgress Find(FileIdCollection<QuestStepProgress>? steps, QuestStep step)
    {
        if (steps == null || !steps.TryGetValue(step.fileId, out var progress))
            progress = new();
        progress.Init(step);
        return progress;
    }
}
