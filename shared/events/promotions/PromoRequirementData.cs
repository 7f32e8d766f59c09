namespace Corvane;

/// <summary>What <see cref="Requirement.PromoState"/> asks for.</summary>
public class PromoStateRequirementData
{
    public PromoStateRequirement data = null!;

    public bool Check => data.Check;
}

/// <summary>A window of time after the start of a promotion; without an end when that is zero.</summary>
public class PromoFromStartData
{
    public PromoData targetPromo = null!;
    public Duration durationFromTargetPromoStart;
    public Duration untilDuration;
}

/// <summary>The target event must not run while the other one does.</summary>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
