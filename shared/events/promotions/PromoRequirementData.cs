namespace Corvane;

/// <summary>The data of a requirement of the type <see cref="Requirement.Type.PromoState"/>.</summary>
public class PromoStateRequirementData
{
    public PromoStateRequirement data = null!;

    public bool Check => data.Check;
}

/// <summary>A period after the start of a promotion. The period has no end if <see cref="untilDuration"/> is zero.</summary>
public class PromoFromStartData
{
    public PromoData targetPromo = null!;
    public Duration durationFromTargetPromoStart;
    public Duration untilDuration;
}

/// <summary>Requires that the next run of <see cref="targetEvent"/> doesn't overlap with a run of <see cref="checkEvent"/>. Otherwise, the target event can't start.</summary>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
