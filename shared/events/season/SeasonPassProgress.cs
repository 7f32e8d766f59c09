using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in a season.</summary>
/// <remarks>
/// The points for the next stage and the golden pass are items in the player's wallet.
/// The end of a season has three steps. <see cref="CanBeCompleted"/> is true as soon as the season's time is up, <see cref="completed"/> when its quests and
/// perks have ended, and <see cref="awardsRecieved"/> when the player has the remaining awards. The season then only stays if the golden pass is still worth
/// buying.
/// </remarks>
[SharedSerializable]
public sealed partial class SeasonPassProgress
{
    /// <summary>Creates an empty object, into which a stored profile is read.</summary>
    public SeasonPassProgress()
    {
    }

    /// <summary>Creates the progress of a player who joins the season now.</summary>
    public SeasonPassProgress(SeasonPassData season)
    {
        data = season;
        playerStartTime = Timestamp.Now;
        SetSchedule();
    }

    public SeasonPassData data { get; internal set; } = null!;

    /// <summary>Whether the season's time is up and its quests were removed. The quest ids stored here are then outdated.</summary>
    public bool completed { get; internal set; }

    /// <summary>Whether the final awards have been given. Profiles store the name, so the spelling mistake must stay.</summary>
    public bool awardsRecieved { get; internal set; }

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

    public List<QuestId> activeLongTermQuests { get; internal set; } = [];

    public List<LongTermQuestData> completedLongTermQuests { get; internal set; } = [];

    /// <summary>The number of packs of long-term quests that have started.</summary>
    public int activeLongTermPacks { get; internal set; }

    public SeasonPassDailyQuests dailyQuests { get; internal set; } = new();

    /// <summary>The quests that weren't completed when the season's time was up. They continue if the same run starts again.</summary>
    public List<QuestProgress> openQuests { get; internal set; } = [];

    public Duration PlayerTimeFromStart => Timestamp.Now - playerStartTime;

    public bool HasGoldenPass => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.goldenPassItem, 1)) > 0;

    /// <summary>Whether the golden pass is still worth buying after the season's end: the player has completed more than the free first stage.</summary>
    public bool HasLastChance => lastCompletedStage >= 1 && !awardsRecieved && !HasGoldenPass;

    SeasonPassAwardData.AwardPack[] Stages => data.awardsData.awards;

    /// <summary>Starts the first quests of the season, and gives what the player's points and golden pass already allow.</summary>
    internal void Start(Duration timezone)
    {
        TryStartLongTermQuests();
        // If the player's progress was restored from a closed run, today's quests may already exist.
        if (CanUpdateDailyQuests(timezone))
            dailyQuests.UpdateDailyQuests(data, timezone);
        TryUpdateStage();
        // The player may already own a golden pass, such as one left over from an earlier season.
        TryAwardPerks();
    }

    /// <summary>Replaces missing collections with empty ones, and removes quests that no longer exist in the configuration. Those were read as null.</summary>
    internal void Repair()
    {
        receivedAwardIndexes ??= new();
        receivedGoldAwardIndexes ??= new();
        compensatedAwards ??= [];
        activeLongTermQuests ??= [];
        completedLongTermQuests ??= [];
        completedLongTermQuests.RemoveAll(quest => quest is null);
        dailyQuests ??= new();
        dailyQuests.Repair();
        openQuests ??= [];
        openQuests.RemoveAll(quest => quest is null);
    }
}
