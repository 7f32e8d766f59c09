using Corvane.Modules;

namespace Corvane;

/// <summary>A quest on which the player works. Its configuration names the class.</summary>
/// <remarks>Reading changes nothing, so that screens may ask at any time: what a step counts is stored when it counts.</remarks>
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

    /// <summary>All tasks have reached their targets.</summary>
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

    /// <summary>When it counts as completed, if the player is thanked for it now.</summary>
    public virtual Timestamp CompletionTime => Timestamp.Now;

    /// <summary>Takes its place once it is completed: the player has begun with it already.</summary>
    public virtual QuestProgress? Next => null;

    public QuestStepProgress this[FileId step] =>
        GetStep(data[step] ?? throw new KeyNotFoundException($"{data} has no step {(int)step}"));

    public void Init(QuestBaseData quest) => dataId = quest.itemId;

    /// <summary>Lets each task note from where it counts.</summary>
    public void Start()
    {
        foreach (var step in data.elements)
            Change(step, static progress => progress.QuestStarted());
    }

    /// <summary>Of all tasks together.</summary>
    public float GetProgress() => data.elements.Sum(step => GetStep(step).GetProgress());

    /// <inheritdoc cref="GetProgress"/>
    public float GetTargetValue() => data.elements.Sum(step => GetStep(step).GetTargetValue());

    /// <summary>The first task that is still to be done.</summary>
    public QuestStepProgress? GetFirstUncompletedStep() => data.elements.Select(GetStep).FirstOrDefault(step => !step.CanComplete);

    /// <summary>For developers: every task that only counts has counted enough.</summary>
    public void ForceReachTargetValue()
    {
        foreach (var step in data.elements)
            if (step.CanForceReachTargetValue && !GetStep(step).CanComplete)
                Change(step, static progress => progress.progress = progress.GetTargetValue());
    }

    /// <summary>The first task of a kind.</summary>
    public QuestStepProgress? GetProgressFor<T>() where T : QuestStep =>
        data.elements.OfType<T>().FirstOrDefault() is { } step ? GetStep(step) : null;

    /// <summary>Ends all tasks and gives the awards.</summary>
    public bool CompleteRequest(bool force) => data.CompleteRequest(this, force);

    /// <summary>What the player has done of a task.</summary>
    public virtual QuestStepProgress GetStep(QuestStep step) => Find(steps, step);

    /// <summary>Where what the player does now counts.</summary>
    public virtual QuestStepProgress GetCounting(QuestStep step) => GetStep(step);

    /// <summary>Keeps a task that <see cref="GetStep"/> or <see cref="GetCounting"/> gave and that has changed since.</summary>
    public virtual void Store(QuestStepProgress progress) => steps[progress.step.fileId] = progress;

    /// <param name="steps">None has counted anything yet.</param>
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

    /// <summary>A target that is set when the quest starts, in place of the configured one.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public class BaseQuestStepData
    {
        public float value;
    }

    /// <summary>The same with goods of its own.</summary>
    public class ItemQuestStepData : BaseQuestStepData
    {
        public ItemData[] anyItem = [];
    }
}

/// <summary>Of quests that are told with scenes.</summary>
public class ScenarioQuestProgress : QuestProgress;

/// <summary>Of quests that may run several times at once.</summary>
public sealed class GenericScenarioQuestProgress : ScenarioQuestProgress
{
    /// <summary>What this one gives. Profiles store the name.</summary>
    public ItemStack[] rewads { get; internal set; } = [];
}

/// <summary>Of season quests about a game of an event.</summary>
public sealed class MinigameQuestProgress : QuestProgress
{
    /// <summary>The event.</summary>
    public string? promoEventGuid { get; internal set; }

    /// <summary>The event is over, and the quest can't be done any more.</summary>
    public bool IsLost => !CanComplete && !Promotions.InstanceReadonly.progress.Values.OfType<TLEEventPromoProgress>().Any(race => race.guid == promoEventGuid);
}
