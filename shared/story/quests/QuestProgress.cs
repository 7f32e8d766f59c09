using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of a running quest. The quest's record determines the subclass.</summary>
[SharedSerializable, InitializeType]
public class QuestProgress
{
    static QuestProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<QuestProgress, ItemId>(
            nameof(dataId), id => DroppedContent.Find<QuestBaseData>(id)?.ProfileQuestType));

    public ItemId dataId { get; internal set; }

    public QuestId questId { get; internal set; }

    public Timestamp started { get; internal set; }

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

    public QuestStepProgress this[FileId step] =>
        GetStep(data[step] ?? throw new KeyNotFoundException($"{data} has no step {(int)step}"));

    public void Init(QuestBaseData quest) => dataId = quest.itemId;

    /// <summary>Notifies all tasks that the quest has started, so that they can store their initial state.</summary>
    public void Start()
    {
        foreach (var step in data.elements)
            Change(step, static progress => progress.QuestStarted());
    }

    /// <summary>Returns the sum of the progress of all tasks.</summary>
    public float GetProgress() => data.elements.Sum(step => GetStep(step).GetProgress());

    /// <summary>Returns the sum of the targets of all tasks.</summary>
    public float GetTargetValue() => data.elements.Sum(step => GetStep(step).GetTargetValue());

    /// <summary>Returns the first task that isn't done, or null if all are.</summary>
    public QuestStepProgress? GetFirstUncompletedStep() => data.elements.Select(GetStep).FirstOrDefault(step => !step.CanComplete);

    /// <summary>Finishes all tasks that only count events. Used by developers.</summary>
    public void ForceReachTargetValue()
    {
        foreach (var step in data.elements)
            if (step.CanForceReachTargetValue && !GetStep(step).CanComplete)
                Change(step, static progress => progress.progress = progress.GetTargetValue());
    }

    /// <summary>Returns the progress of the first task of the given type, or null if the quest has none.</summary>
    public QuestStepProgress? GetProgressFor<T>() where T : QuestStep =>
        data.elements.OfType<T>().FirstOrDefault() is { } step ? GetStep(step) : null;

    /// <summary>Takes the items that the quest's tasks ask for, and gives the player the awards.</summary>
    /// <param name="force">Whether to complete the quest even if a task isn't done.</param>
    /// <returns>Always true.</returns>
    public bool CompleteRequest(bool force) => data.CompleteRequest(this, force);

    /// <summary>Returns the progress of a task. After changing it, call <see cref="Store"/>.</summary>
    public virtual QuestStepProgress GetStep(QuestStep step) => Find(steps, step);

    /// <summary>Returns the task progress to which new events are added.</summary>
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

    void Change(QuestStep step, Action<QuestStepProgress> change)
    {
        var progress = GetStep(step);
        change(progress);
        Store(progress);
    }

    /// <summary>A target that is set when the quest starts and replaces the configured one.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public class BaseQuestStepData
    {
        public float value;
    }

    /// <summary>The target number and the items of a task. They are chosen when the quest starts, and replace the configured ones.</summary>
    public class ItemQuestStepData : BaseQuestStepData
    {
        public ItemData[] anyItem = [];
    }
}

/// <summary>The progress of a <see cref="ScenarioQuestData"/> or <see cref="StoryQuestData"/>.</summary>
public class ScenarioQuestProgress : QuestProgress;

/// <summary>The progress of a quest that can run several times at once.</summary>
public sealed class GenericScenarioQuestProgress : ScenarioQuestProgress
{
    /// <summary>The awards of this quest. The name is misspelled because profiles contain it.</summary>
    public ItemStack[] rewads { get; internal set; } = [];
}

/// <summary>The progress of a season's quest to win games or points in an event.</summary>
public sealed class MinigameQuestProgress : QuestProgress
{
    /// <summary>The id of the event's run. If the quest isn't done when this run ends, it can't be completed any more.</summary>
    public string? promoEventGuid { get; internal set; }

    /// <summary>Whether the quest can't be completed any more, because its event has ended.</summary>
    public bool IsLost => !CanComplete && !Promotions.InstanceReadonly.progress.Values.OfType<TLEEventPromoProgress>().Any(race => race.guid == promoEventGuid);
}
