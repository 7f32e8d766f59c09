namespace Corvane;

/// <summary>What the player has done of one task.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class QuestStepProgress
{
    /// <summary>What was counted. A negative number takes the task out of the quest.</summary>
    public float progress;

    /// <summary>What the task keeps besides its count.</summary>
    public AnyObjectWrapper xtra;

    [field: NonSerialized]
    public QuestStep step { get; private set; } = null!;

    public bool CanComplete => GetProgress() >= GetTargetValue();

    public void Init(QuestStep step) => this.step = step;

    public float GetProgress() => step.GetProgress(this);

    public float GetTargetValue() => step.GetTargetValue(this);

    public void CompleteStep(bool force) => step.CompleteStep(this, force);

    public void QuestStarted() => step.QuestStarted(this);

    public void SetCustom(object value) => xtra = new(value);

    /// <summary>Always to be asked for as the same type.</summary>
    public T? GetCustom<T>() where T : class => xtra.Get<T>();
}
