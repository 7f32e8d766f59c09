using Corvane.Modules;

namespace Corvane;

/// <summary>The settings of an A/B test that operators can change while the server runs.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class ExperimentGlobalData : IGlobalDataInit
{
    public enum GroupingMode
    {
        NewPlayer = 0,
        AllPlayer = 1,
    }

    /// <summary>The time at which the experiment starts, or <see cref="Timestamp.Null"/> if it has no fixed start.</summary>
    public Timestamp start;
    public Timestamp end;

    /// <summary>Whether the experiment accepts no more players. Players who already have a group keep it.</summary>
    public bool freeze;

    public bool enable;
    public GroupingMode mode;

    public bool IsEnable => enable && IsValidTime;
    public bool IsActive => !freeze && IsActiveMode;

    bool IsValidTime => (start.IsNull || start.Passed) && (end.IsNull || !end.Passed);

    /// <summary>Whether the mode admits the current player. <see cref="GroupingMode.NewPlayer"/> excludes players who finished the second tutorial.</summary>
    bool IsActiveMode => mode switch
    {
        GroupingMode.AllPlayer => true,
        GroupingMode.NewPlayer => Tutorial.InstanceReadonly is { } tutorial && !tutorial.IsFinished(TutorialId.FirstStartField),
        _ => false,
    };

    public void Init() { }
}
