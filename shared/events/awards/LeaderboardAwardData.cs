namespace Corvane;

/// <summary>The awards of an event with a leaderboard: for stages during the event, and for the player's final rank.</summary>
public class LeaderboardAwardData : EventStageAwardData
{
    /// <summary>The text above the award of a rank. [0] is the rank, counted from 1.</summary>
    public static readonly Lkey<int> EventLeaderboardAwardDesc =
        new("Misc.MinigameEventData.EventLeaderboardAwardDesc", "Your reward for place [0]:");

    /// <summary>The headings of the <see cref="leaderboardAwards"/>, in the same order.</summary>
    public List<Lkey> leaderboardCategory =
    [
        new("Misc.EventLeaderboardAward.LeaderboardCategory.0", "Gold prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.1", "Silver prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.2", "Bronze prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.3", "Consolation prize"),
    ];

    /// <summary>The awards for the final ranks. The award for the best ranks comes first.</summary>
    public EventLeaderboardAward[] leaderboardAwards = [];

    public List<Lkey> LeaderboardCategory => leaderboardCategory;
    public EventLeaderboardAward[] LeaderboardAwards => leaderboardAwards;

    /// <summary>Returns the award for a rank, or null if there is none. The winner has rank 0.</summary>
    public EventLeaderboardAward? FindAward(int rank) => Array.FindLast(leaderboardAwards, row => row.MinRank <= rank);

    /// <summary>Returns the heading of an award. If the award has no heading of its own, the last heading is returned.</summary>
    public Lkey? GetHeader(int row) => leaderboardCategory.At(Math.Clamp(row, 0, Math.Max(leaderboardCategory.Count - 1, 0)));

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (leaderboardAwards is not [{ MinRank: 0 }, ..])
            result.Invalid(nameof(EventLeaderboardAward.MinRank));
    }
}

public class EventLeaderboardAward
{
    /// <summary>The best rank that gets this award. The winner has rank 0.</summary>
    public int MinRank;

    public ItemStack[] Awards = [];
}
