/*
 * Ties a promotion's start to a completed quest and its end to a fixed duration, which the
 * progress class counts from its start time.
 */
namespace Corvane;

/// <summary>Advertises another game to players who have completed the <see cref="dogHouseQuest"/>.</summary>
public class FarrowindMigrationPromoData : PromoData
{
    public CityBuildingEntityQuestData? dogHouseQuest;
    public Duration duration;

    public override bool ShowOnMainScreen => false;
    public override Type ProgressType => typeof(FarrowindMigrationPromoProgress);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + Requirement.QuestCompleted(dogHouseQuest);
}

public class FarrowindMigrationPromoProgress : PromoProgress<FarrowindMigrationPromoData>, ITimedPromoProgress
{
    public Timestamp EndTime => started + Data.duration;

    public bool HasTimeout => true;

    /// <summary>
    /// Time is the only condition here, so a zero duration makes EndTime equal to the start.
    /// </summary>
    public override bool CanComplete => EndTime.Passed;
}
