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

/// <summary>Requires that <see cref="checkEvent"/> doesn't overlap with the next run of <see cref="targetEvent"/>, which is the event to start.</summary>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
