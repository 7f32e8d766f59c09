using Corvane.Modules;

namespace Corvane;

/// <summary>The settings of an A/B test that operators can change while the server runs.</summary>
/// <remarks>
/// <see cref="IsEnable"/> decides whether the test runs at all. While it runs, its players keep their groups. <see cref="IsActive"/> decides whether the
/// current player may join it. <see cref="Experiments"/> checks both.
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public class ExperimentGlobalData : IGlobalDataInit
{
    /// <summary>The players who may join the test.</summary>
    public enum GroupingMode
    {
        /// <summary>Only players who haven't finished the second tutorial yet.</summary>
        NewPlayer = 0,

        AllPlayer = 1,
    }

    /// <summary>The time at which the test starts, or <see cref="Timestamp.Null"/> if it has no fixed start.</summary>
    public Timestamp start;

    /// <summary>The time at which the test ends, or <see cref="Timestamp.Null"/> if it has no fixed end.</summary>
    public Timestamp end;

    /// <summary>Whether no more players may join. Players who already have a group keep it.</summary>
    public bool freeze;

    /// <summary>Whether the test runs between its start and its end. If false, it never runs.</summary>
    public bool enable;

    public GroupingMode mode;

    /// <summary>Whether the test is running now.</summary>
    public bool IsEnable => enable && IsValidTime;

    /// <summary>Whether the current player may join the test, provided that it is running.</summary>
    public bool IsActive => !freeze && IsActiveMode;

    bool IsValidTime => (start.IsNull || start.Passed) && (end.IsNull || !end.Passed);

    /// <summary>Whether the current player belongs to those whom the mode admits.</summary>
    bool IsActiveMode => mode switch
    {
        GroupingMode.AllPlayer => true,
        GroupingMode.NewPlayer => Tutorial.InstanceReadonly is { } tutorial && !tutorial.IsFinished(TutorialId.FirstStartField),
        _ => false,
    };

    /// <summary>Does nothing, because these settings need no preparation.</summary>
    public void Init() { }
}
