namespace Corvane;

/// <summary>The data of a requirement of the type <see cref="Requirement.Type.PromoState"/>.</summary>
public class PromoStateRequirementData
{
    public PromoStateRequirement data = null!;

    public bool Check => data.Check;
}

/// <summary>A period after the start of a promotion. It has no end if <see cref="untilDuration"/> is zero.</summary>
public class PromoFromStartData
{
    public PromoData targetPromo = null!;
    public Duration durationFromTargetPromoStart;
    public Duration untilDuration;
}

/// <summary>Requires that two events don't run at the same time. The requirement belongs to the target event.</summary>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
