using Corvane.Modules;

namespace Corvane;

/// <summary>The switches of an A/B test.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class ExperimentGlobalData : IGlobalDataInit
{
    public enum GroupingMode
    {
        NewPlayer = 0,
        AllPlayer = 1,
    }

    /// <summary>None for a test that runs at any time.</summary>
    public Timestamp start;
    public Timestamp end;

    /// <summary>Nobody joins any more; those who did keep their group.</summary>
    public bool freeze;

    public bool enable;
    public GroupingMode mode;

    public bool IsEnable => enable && IsValidTime;
    public bool IsActive => !freeze && IsActiveMode;

    bool IsValidTime => (start.IsNull || start.Passed) && (end.IsNull || !end.Passed);

    /// <summary>New players are those who haven't finished the first steps on the farm.</summary>
    bool IsActiveMode => mode switch
    {
        GroupingMode.AllPlayer => true,
        GroupingMode.NewPlayer => Tutorial.InstanceReadonly is { } tutorial && !tutorial.IsFinished(TutorialId.FirstStartField),
        _ => false,
    };

    public void Init() { }
}
