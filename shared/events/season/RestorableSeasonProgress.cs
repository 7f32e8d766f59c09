namespace Corvane;

/// <summary>The part of a player's progress in a season that returns if the same run of the season is closed and then starts again.</summary>
/// <remarks>That happens if the season was closed only because the device's clock was ahead.</remarks>
public abstract class RestorableSeasonProgress
{
    /// <summary>The time at which the player joined the season.</summary>
    public Timestamp playerStartTime { get; internal set; }

    /// <summary>The index of the last completed stage, or -1 if there is none.</summary>
    public int lastCompletedStage { get; internal set; } = -1;

    /// <summary>The indices of the stages whose normal award was received.</summary>
    public OrderedHashSet<int> receivedAwardIndexes { get; internal set; } = new();

    /// <summary>The indices of the stages whose golden award was received. Perks count as received as soon as they are active.</summary>
    public OrderedHashSet<int> receivedGoldAwardIndexes { get; internal set; } = new();

    /// <summary>The awards for which the player got diamonds instead, because they already owned the item.</summary>
    public List<(int Stage, bool IsGolden)> compensatedAwards { get; internal set; } = [];

    public SeasonPassDailyQuests dailyQuests { get; internal set; } = new();

    /// <summary>The number of packs of long-term quests that have started.</summary>
    public int activeLongTermPacks { get; internal set; }

    public List<QuestId> activeLongTermQuests { get; internal set; } = [];

    public List<LongTermQuestData> completedLongTermQuests { get; internal set; } = [];

    /// <summary>The daily and long-term quests that weren't completed when the season's time was up, with their progress. Empty before that.</summary>
    public List<QuestProgress> openQuests { get; internal set; } = [];

    /// <summary>Replaces this progress with another one. The two objects then share their lists, so only one of them may be used from now on.</summary>
    internal void TakeOver(RestorableSeasonProgress other)
    {
        playerStartTime = other.playerStartTime;
        lastCompletedStage = other.lastCompletedStage;
        receivedAwardIndexes = other.receivedAwardIndexes;
        receivedGoldAwardIndexes = other.receivedGoldAwardIndexes;
        compensatedAwards = other.compensatedAwards;
        dailyQuests = other.dailyQuests;
        activeLongTermPacks = other.activeLongTermPacks;
        activeLongTermQuests = other.activeLongTermQuests;
        completedLongTermQuests = other.completedLongTermQuests;
        openQuests = other.openQuests;
    }

    /// <summary>Replaces missing lists with empty ones, and removes quests that no longer exist in the configuration.</summary>
    internal void Repair()
    {
        receivedAwardIndexes ??= new();
        receivedGoldAwardIndexes ??= new();
        compensatedAwards ??= [];
        dailyQuests ??= new();
        dailyQuests.Repair();
        activeLongTermQuests ??= [];
        completedLongTermQuests ??= [];
        completedLongTermQuests.RemoveAll(quest => quest is null);
        openQuests ??= [];
        openQuests.RemoveAll(quest => quest is null);
    }
}
