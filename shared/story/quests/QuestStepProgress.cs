namespace Corvane;

/// <summary>The progress of one task of a running quest.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class QuestStepProgress
{
    /// <summary>The number that the task has counted. A negative number disables the task, see <see cref="IsDisabled"/>.</summary>
    public float progress;

    /// <summary>Additional data of the task, such as a target that replaces the configured one. Read it with <see cref="GetCustom"/>.</summary>
    public AnyObjectWrapper xtra;

    [field: NonSerialized]
    public QuestStep step { get; private set; } = null!;

    /// <summary>Whether the task ignores events, and takes nothing from the player when the quest is completed.</summary>
    public bool IsDisabled => progress < 0;

    public bool CanComplete => GetProgress() >= GetTargetValue();

    public void Init(QuestStep step) => this.step = step;

    public float GetProgress() => step.GetProgress(this);

    public float GetTargetValue() => step.GetTargetValue(this);

    public void CompleteStep(bool force) => step.CompleteStep(this, force);

    public void QuestStarted() => step.QuestStarted(this);

    public void SetCustom(object value) => xtra = new(value);

    /// <summary>Returns the additional data of the task, or null. All calls must use the same type.</summary>
    public T? GetCustom<T>() where T : class => xtra.Get<T>();
}
