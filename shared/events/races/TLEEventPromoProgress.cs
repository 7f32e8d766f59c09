namespace Corvane;

/// <summary>The player's progress in an event with a mini-game. Subclasses define the levels, and how a lost game can be continued.</summary>
/// <remarks>
/// "TLE" stands for "time-limited event". Each topic has a file of its own: the games, the lives that they cost, the continuation of lost games, the awards
/// for stages, and the leaderboard.
/// </remarks>
public abstract partial class TLEEventPromoProgress : ScheduledEventPromoProgress<TLEEventData>, IEventStageAwardsProgress, ISummarizedProgress,
    IProfileSaveHandler
{
    public override void OnCreate()
    {
        CalculateAwards();
        base.OnCreate();
    }

    public override void OnAddedInModule()
    {
        base.OnAddedInModule();
        // Sets the player's lives to the starting amount.
        EventWithCostHelper.OnAddedProgressInModule(Data, this);
    }

    internal override void Repair()
    {
        base.Repair();
        RepairAwards();
    }

    /// <summary>Sets the id of the run for progress that was stored by an older version of the game.</summary>
    internal void MigrateGuid() => guid = FinishTime.Passed ? "" : Data.NearestSchedule.ToGuid(Data.itemId);
}
