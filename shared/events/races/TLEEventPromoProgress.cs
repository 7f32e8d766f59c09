namespace Corvane;

/// <summary>The player's progress in an event with a mini-game. Subclasses define the levels, and how a lost game can be continued.</summary>
/// <remarks>
/// "TLE" stands for "time-limited event". Each topic has a file of its own: the games, the lives that they cost, the continuation of lost games, the awards
/// for stages, and the leaderboard.
/// </remarks>
public abstract partial class TLEEventPromoProgress : ScheduledEventPromoProgress<TLEEventData>, IEventStageAwardsProgress, ISummarizedProgress,
    IProfileSaveHandler
{
    // Profiles store these members in the order of the code, so they aren't in the files of their topics.

    /// <summary>The awards for the stages of the current round.</summary>
    public List<ItemStack> CalculatedAwards { get; internal set; } = [];

    /// <summary>The score at which awards for stages were last given.</summary>
    public int LastAwardScore { get; internal set; }

    /// <summary>The value of <see cref="StreakCount"/> before the last game ended. Screens use it to animate the change.</summary>
    public int PreviousStreak { get; internal set; }

    /// <summary>How often the player has completed all stages and started a new round.</summary>
    public int AwardsIteration { get; internal set; }

    /// <summary>The number of victories in a row.</summary>
    public int StreakCount { get; internal set; }

    /// <summary>The id of the player's leaderboard. Null until the player's score reaches the first stage.</summary>
    public string? Leaderboard { get; internal set; }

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
