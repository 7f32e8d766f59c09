namespace Corvane.Modules;

// Stores the player's progress when a season is closed, and restores it if the same run starts again. That happens if the season was
// closed only because the device's clock was ahead.
public sealed partial class SeasonPass
{
    /// <summary>The maximum number of closed runs to remember. Older ones are forgotten.</summary>
    const int MostClosedRuns = 12;

    /// <summary>The player's progress in closed runs of seasons. The run that was closed last comes last.</summary>
    public List<ClosedRun> closedRuns { get; internal set; } = [];

    /// <summary>Stores the player's progress in the current season, which is being closed.</summary>
    void RememberRun(SeasonPassProgress season)
    {
        closedRuns.Add(season.ToClosedRun());
        if (closedRuns.Count > MostClosedRuns)
            closedRuns.RemoveAt(0);
    }

    /// <summary>Restores the player's progress if the run that has just started was closed before.</summary>
    /// <returns>Whether there was progress to restore.</returns>
    bool TryRestoreRun()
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
        // Giving back the golden pass raises a server event, which activates the perks again.
        if (run.tickets > 0)
            Inventory.Instance.Award(ItemStack.SpecialItem(season.data.goldenPassItem, run.tickets), info);
        return true;
    }

    /// <summary>The player's progress in one run of a season at the moment when it was closed.</summary>
    [SharedSerializable]
    public sealed class ClosedRun
    {
        public string? guid { get; internal set; }
        public Timestamp playerStartTime { get; internal set; }

        /// <summary>The number of golden passes, 0 or 1.</summary>
        public int tickets { get; internal set; }

        /// <summary>The points that the player had collected since the last completed stage.</summary>
        public int points { get; internal set; }

        public int lastCompletedStage { get; internal set; }
        public OrderedHashSet<int> receivedAwardIndexes { get; internal set; } = new();
        public OrderedHashSet<int> receivedGoldAwardIndexes { get; internal set; } = new();
        public List<(int Stage, bool IsGolden)> compensatedAwards { get; internal set; } = [];
        public List<LongTermQuestData> completedLongTermQuests { get; internal set; } = [];

        /// <summary>The season's quests that weren't completed yet, with their progress.</summary>
        public List<QuestProgress> openQuests { get; internal set; } = [];

        public List<QuestId> activeLongTermQuests { get; internal set; } = [];
        public int activeLongTermPacks { get; internal set; }
        public SeasonPassDailyQuests dailyQuests { get; internal set; } = new();
    }
}
