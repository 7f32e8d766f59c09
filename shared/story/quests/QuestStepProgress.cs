namespace Corvane;

/// <summary>The progress of one task of a running quest.</summary>
/// <remarks>
/// Profiles store only a number and additional data. What these mean depends on the kind of task, so most members ask <see cref="step"/>, which
/// <see cref="QuestProgress.GetStep"/> sets whenever it returns an instance.
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class QuestStepProgress
{
    /// <summary>The number that the task has counted. A negative number disables the task, see <see cref="IsDisabled"/>.</summary>
    public float progress;

    /// <summary>Additional data of the task, such as a target that replaces the configured one. Read it with <see cref="GetCustom"/>.</summary>
    public AnyObjectWrapper xtra;

    /// <summary>The task. Null in a new or loaded instance before the call of <see cref="Init"/>.</summary>
    [field: NonSerialized]
    public QuestStep step { get; private set; } = null!;

    /// <summary>Whether the task ignores events, and takes nothing from the player when the quest is completed.</summary>
    public bool IsDisabled => progress < 0;

    /// <summary>Whether the task has reached its target. A disabled task that counts events can't, because its progress stays negative.</summary>
    public bool CanComplete => GetProgress() >= GetTargetValue();

    public void Init(QuestStep step) => this.step = step;

    /// <summary>Returns the progress that players see. Depending on the task, it is the counted number, or calculated from the player's modules.</summary>
    public float GetProgress() => step.GetProgress(this);

    public float GetTargetValue() => step.GetTargetValue(this);

    /// <summary>Lets the task store its initial state. Called when the quest starts.</summary>
    public void QuestStarted() => step.QuestStarted(this);

    /// <summary>Takes the items that the task asks for. Called when the player completes the quest. Throws if the task isn't done.</summary>
    /// <param name="force">Whether to accept an unfinished task. If the task takes items, the player must still have all of them.</param>
    public void CompleteStep(bool force) => step.CompleteStep(this, force);

    public void SetCustom(object value) => xtra = new(value);

    /// <summary>Returns the additional data of the task, or null. All calls must use the same type.</summary>
    public T? GetCustom<T>() where T : class => xtra.Get<T>();
}
