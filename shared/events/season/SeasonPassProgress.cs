using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in a season. The points for the next stage are stored in the wallet, see <see cref="CurrentStagePoints"/>.</summary>
/// <remarks>
/// The end of a season has three steps. <see cref="CanBeCompleted"/> is true as soon as the season's time is up, <see cref="completed"/> when its quests and
/// perks have ended, and <see cref="awardsRecieved"/> when the player has the remaining awards. The season then only stays if the golden pass is still worth
/// buying.
/// </remarks>
[SharedSerializable]
public sealed partial class SeasonPassProgress
{
    public SeasonPassProgress()
    {
    }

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

    public Timestamp playerStartTime { get; internal set; }

    /// <summary>The index of the last completed stage, or -1 if there is none.</summary>
    public int lastCompletedStage { get; internal set; } = -1;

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
    /// <remarks>This happens if the run ended only because the device's clock was ahead.</remarks>
    public List<QuestProgress> openQuests { get; internal set; } = [];

    public ScheduleId scheduleId { get; internal set; }

    /// <summary>The id of the run, which contains its start date. If the id no longer matches the schedule, operators have moved the run.</summary>
    public string? guid { get; internal set; }

    [Deadline] public Timestamp endTime { get; internal set; }

    public Timestamp StartTime => scheduleId.ToSchedule().startTime;

    public bool CanBeCompleted => !endTime.IsNull && endTime.Passed;

    public Duration PlayerTimeFromStart => Timestamp.Now - playerStartTime;

    public bool HasGoldenPass => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.goldenPassItem, 1)) > 0;

    /// <summary>Whether the golden pass is still worth buying after the season's end: the player has completed at least two stages.</summary>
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

    /// <summary>Restores the player's progress from a closed run of the season. The caller restores the points and the golden pass in the wallet.</summary>
    internal void Restore(SeasonPass.ClosedRun run)
    {
        // These are the members that SeasonPass.RememberRun has stored.
        playerStartTime = Timestamp.Min(run.playerStartTime, playerStartTime);
        lastCompletedStage = run.lastCompletedStage;
        receivedAwardIndexes = run.receivedAwardIndexes;
        receivedGoldAwardIndexes = run.receivedGoldAwardIndexes;
        compensatedAwards = run.compensatedAwards;
        completedLongTermQuests = run.completedLongTermQuests;
        openQuests = run.openQuests;
        activeLongTermQuests = run.activeLongTermQuests;
        activeLongTermPacks = run.activeLongTermPacks;
        dailyQuests = run.dailyQuests;
        // Empty collections may have been stored as null.
        Repair();
        ResumeQuests();
        // The perks were removed when the run was closed. Their stages must not count as received, so that TryAwardPerks gives them again.
        foreach (int stage in receivedGoldAwardIndexes.Where(stage => Stages.ElementAtOrDefault(stage)?.goldenAward.isPerk ?? true).ToArray())
            receivedGoldAwardIndexes.Remove(stage);
    }

    /// <summary>Sets the id and end of the season's run if they are missing: in a new season, or in profiles from older versions of the game.</summary>
    internal void SetSchedule()
    {
        if (scheduleId != ScheduleId.None)
            return;
        var run = data.NearestSchedule;
        scheduleId = run.id;
        endTime = run.IsNone ? Timestamp.Now : run.EndTime;
        guid = run.ToGuid(data.itemId);
    }

    /// <summary>Adjusts the season's end to the schedule. The season ends now if its run was moved to another day or hasn't started yet.</summary>
    /// <remarks>A season can start too early if the device's clock was ahead.</remarks>
    /// <returns>Whether the end has changed.</returns>
    internal bool OnNewSession()
    {
        var run = scheduleId.ToSchedule();
        if (run.IsNone)
            return false;
        bool exists = run.startTime.Passed && run.ToGuid(data.itemId) == guid;
        var end = exists ? run.EndTime : Timestamp.Min(endTime, Timestamp.Now);
        if (endTime == end)
            return false;
        endTime = end;
        return true;
    }

    /// <inheritdoc cref="PromoProgress.Repair"/>
    internal void Repair()
    {
        receivedAwardIndexes ??= new();
        receivedGoldAwardIndexes ??= new();
        compensatedAwards ??= [];
        activeLongTermQuests ??= [];
        completedLongTermQuests ??= [];
        completedLongTermQuests.RemoveAll(quest => quest is null);
        openQuests ??= [];
        openQuests.RemoveAll(quest => quest is null);
        dailyQuests ??= new();
        dailyQuests.Repair();
    }

    /// <summary>Forgets quests that no longer exist in the configuration. Their ids may belong to other quests now.</summary>
    internal void DropLostQuests()
    {
        if (completed || Quests.InstanceReadonly is not { } running)
            return;
        activeLongTermQuests.RemoveAll(id => running.GetProgress(id) is not { data: LongTermQuestData });
        dailyQuests.quests.RemoveAll(state => running.GetProgress(state.id) is not { data: SeasonPassDailyQuestData });
    }
}
