namespace Corvane;

/// <summary>What an event gives on the way and, at its end, by place.</summary>
public class LeaderboardAwardData : EventStageAwardData
{
    /// <summary>The place counts from 1 there.</summary>
    public static readonly Lkey<int> EventLeaderboardAwardDesc =
        new("Misc.MinigameEventData.EventLeaderboardAwardDesc", "For place [0] you get:");

    /// <summary>Headings of the rows below.</summary>
    public List<Lkey> leaderboardCategory =
    [
        new("Misc.EventLeaderboardAward.LeaderboardCategory.0", "Golden prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.1", "Silver prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.2", "Bronze prize"),
        new("Misc.EventLeaderboardAward.LeaderboardCategory.3", "For taking part"),
    ];

    /// <summary>The best places first.</summary>
    public EventLeaderboardAward[] leaderboardAwards = [];

    public List<Lkey> LeaderboardCategory => leaderboardCategory;
    public EventLeaderboardAward[] LeaderboardAwards => leaderboardAwards;

    /// <summary>The row of a place, if it gets anything.</summary>
    public EventLeaderboardAward? FindAward(int rank) => Array.FindLast(leaderboardAwards, row => row.MinRank <= rank);

    /// <summary>The heading of a row. Those beyond the last heading share it.</summary>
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
    /// <summary>The best place of the row. The winner's is 0.</summary>
    public int MinRank;

    public ItemStack[] Awards = [];
}
