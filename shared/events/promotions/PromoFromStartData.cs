using Corvane.Modules;

namespace Corvane;

/// <summary>A period during a promotion, measured from the promotion's start.</summary>
/// <remarks>Belongs to a requirement of the type <see cref="Requirement.Type.PromotionTimeFromStart"/>, which is met during this period.</remarks>
public class PromoFromStartData
{
    public PromoData targetPromo = null!;

    /// <summary>The time from the start of the promotion to the beginning of the period.</summary>
    public Duration durationFromTargetPromoStart;

    /// <summary>The time from the start of the promotion to the end of the period. Zero if the period has no end.</summary>
    public Duration untilDuration;

    /// <summary>The time at which the period begins, or null if the promotion isn't running.</summary>
    public Timestamp? Begin => PromotionStart + durationFromTargetPromoStart;

    /// <summary>Whether the period has an end that has passed. False if the promotion isn't running.</summary>
    public bool IsOver => End is { Passed: true };

    Timestamp? End => untilDuration.IsZero ? null : PromotionStart + untilDuration;

    /// <summary>The time at which the promotion started for this player, or null if it isn't running.</summary>
    /// <remarks>Players can join an event before its scheduled start. The scheduled start then counts.</remarks>
    Timestamp? PromotionStart =>
        Promotions.InstanceReadonly.progress[targetPromo] is { } progress ? Timestamp.Max(progress.started, progress.StartTime) : null;
}
