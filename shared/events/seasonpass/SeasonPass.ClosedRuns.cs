namespace Corvane.Modules;

// Runs of seasons that were closed, and the way back into one: the clock may have been ahead.
public sealed partial class SeasonPass
{
    /// <summary>Of older ones nobody knows any more what the player had in them.</summary>
    const int MostClosedRuns = 12;

    /// <summary>The last one closed comes last.</summary>
    public List<ClosedRun> closedRuns { get; internal set; } = [];

    /// <summary>Notes what the player leaves behind with the season.</summary>
    void RememberRun()
    {
        var season = progress!;
        closedRuns.Add(new()
        {
            guid = season.guid,
            playerStartTime = season.playerStartTime,
            tickets = season.HasGoldenPass ? 1 : 0,
            points = season.CurrentStagePoints,
            lastCompletedStage = season.lastCompletedStage,
            receivedAwardIndexes = season.receivedAwardIndexes,
            receivedGoldAwardIndexes = season.receivedGoldAwardIndexes,
            compensatedAwards = season.compensatedAwards,
            completedLongTermQuests = season.completedLongTermQuests,
            openQuests = season.openQuests,
            activeLongTermQuests = season.activeLongTermQuests,
            activeLongTermPacks = season.activeLongTermPacks,
            dailyQuests = season.dailyQuests,
        });
        if (closedRuns.Count > MostClosedRuns)
            closedRuns.RemoveAt(0);
    }

    /// <summary>Gives back what the player had in the run that has just begun, if they were in it before.</summary>
    /// <returns>Whether they were.</returns>
    bool TryReturn()
    {
        var season = progress!;
        int index = closedRuns.FindLastIndex(run => run.guid == season.guid);
        if (index < 0)
            return false;
        var run = closedRuns[index];
        closedRuns.RemoveAt(index);
        season.Restore(run);
        var info = new TransactionInfo(TransactionSource.SeasonPassStageFinish, season.data.itemId);
        if (run.points > 0)
            Inventory.Instance.Award(ItemStack.SpecialItem(season.data.pointsItem, run.points), info);
        // It brings the perks back, too.
        if (run.tickets > 0)
            Inventory.Instance.Award(ItemStack.SpecialItem(season.data.goldenPassItem, run.tickets), info);
        return true;
    }

    /// <summary>What a player had in a run of a season when it was closed.</summary>
    [SharedSerializable]
    public sealed class ClosedRun
    {
        public string? guid { get; internal set; }
        public Timestamp playerStartTime { get; internal set; }
        public int tickets { get; internal set; }
        public int points { get; internal set; }
        public int lastCompletedStage { get; internal set; }
        public OrderedHashSet<int> receivedAwardIndexes { get; internal set; } = new();
        public OrderedHashSet<int> receivedGoldAwardIndexes { get; internal set; } = new();
        public List<(int Stage, bool IsGolden)> compensatedAwards { get; internal set; } = [];
        public List<LongTermQuestData> completedLongTermQuests { get; internal set; } = [];

        /// <summary>As far as the player had come with them.</summary>
        public List<QuestProgress> openQuests { get; internal set; } = [];

        public List<QuestId> activeLongTermQuests { get; internal set; } = [];
        public int activeLongTermPacks { get; internal set; }
        public SeasonPassDailyQuests dailyQuests { get; internal set; } = new();
    }
}
