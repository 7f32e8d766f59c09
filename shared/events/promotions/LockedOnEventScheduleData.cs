namespace Corvane;

/// <summary>The data of a requirement of the type <see cref="Requirement.Type.LockedOnEventSchedule"/>.</summary>
/// <remarks>The requirement is met if the next run of <see cref="targetEvent"/> doesn't overlap with a run of <see cref="checkEvent"/>.</remarks>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
