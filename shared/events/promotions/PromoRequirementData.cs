using Corvane.Modules;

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

    /// <summary>The time at which the period begins, or null if the promotion isn't running.</summary>
    public Timestamp? Begin => Start + durationFromTargetPromoStart;

    /// <summary>Whether the period has an end that has passed. False if the promotion isn't running.</summary>
    public bool IsOver => !untilDuration.IsZero && Start + untilDuration is { Passed: true };

    /// <summary>The time at which the promotion has started, or null if it isn't running.</summary>
    Timestamp? Start => Promotions.InstanceReadonly.progress[targetPromo] is { } progress ? Timestamp.Max(progress.started, progress.StartTime) : null;
}

/// <summary>Keeps <see cref="targetEvent"/> from starting if its next run would overlap with a run of <see cref="checkEvent"/>.</summary>
public class LockedOnEventScheduleData
{
    public EventData checkEvent = null!;
    public EventData targetEvent = null!;
}
