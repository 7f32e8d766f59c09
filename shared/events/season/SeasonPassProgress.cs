using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in a season. The points for the next stage are stored in the wallet, see <see cref="CurrentStagePoints"/>.</summary>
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

    // The end of a season has three steps:
    // 1. CanBeCompleted is true as soon as the season's time is up.
    // 2. "completed" is true when the request CompleteProgress has ended the season's quests and perks.
    // 3. "awardsRecieved" is true when the player has the remaining awards. The season then only stays if the golden pass is still worth buying.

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

    /// <summary>The points that the player has collected since the last completed stage.</summary>
    public int CurrentStagePoints => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.pointsItem, 1));

    public bool IsLastStage => lastCompletedStage >= Stages.Length - 1;

    public bool HasGoldenPass => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.goldenPassItem, 1)) > 0;

    /// <summary>Whether the golden pass is still worth buying after the season's end: the player has completed at least two stages.</summary>
    public bool HasLastChance => lastCompletedStage >= 1 && !awardsRecieved && !HasGoldenPass;

    SeasonPassAwardData.AwardPack[] Stages => data.awardsData.awards;

    /// <summary>Returns the index of the last stage that the player would complete with this number of points.</summary>
    public int GetStageAtPoints(int points)
    {
        int stage = lastCompletedStage;
        while (stage + 1 < Stages.Length && points >= Stages[stage + 1].points)
            points -= Stages[++stage].points;
        return stage;
    }

    /// <summary>Returns the index of the last stage that the player would complete with the points of all quests whose tasks are done.</summary>
    public int GetAvailableStage()
    {
        int questPoints = GetReadyToCompleteQuests(GetQuestIds())
            .SelectMany(quest => quest.data.GetAwards(quest))
            .Where(award => award.itemId == data.pointsItem.itemId)
            .Sum(award => award.amount);
        return GetStageAtPoints(CurrentStagePoints + questPoints);
    }

    /// <summary>Returns whether the season has given the player a perk of this type.</summary>
    public bool IsPerkReceived(PerkType type) => type != PerkType.None && HasGoldenPass
        && receivedGoldAwardIndexes.Any(stage => Stages.ElementAtOrDefault(stage)?.goldenAward.PerkOrNone?.type == type);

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

    /// <summary>Completes all stages for which the player has enough points, and spends these points.</summary>
    /// <returns>Whether a stage was completed.</returns>
    internal bool TryUpdateStage()
    {
        int before = lastCompletedStage;
        while (Stages.At(lastCompletedStage + 1) is { } next && CurrentStagePoints >= next.points)
        {
            var info = new TransactionInfo(TransactionSource.SeasonPassStageFinish, data.itemId, lastCompletedStage);
            Inventory.Instance.Spend(ItemStack.SpecialItem(data.pointsItem, next.points), info);
            lastCompletedStage++;
        }
        return lastCompletedStage > before;
    }

    /// <summary>Activates the perks of all completed stages. Perks are the only awards that players don't have to collect.</summary>
    /// <returns>Whether a perk was activated.</returns>
    internal bool TryAwardPerks()
    {
        if (!HasGoldenPass)
            return false;
        bool any = false;
        for (int stage = 0; stage <= lastCompletedStage; stage++)
            any |= TryAwardPerk(stage);
        return any;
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

    bool TryAwardPerk(int stage)
    {
        if (receivedGoldAwardIndexes.Contains(stage) || Stages[stage].goldenAward.PerkOrNone is not { } perk)
            return false;
        receivedGoldAwardIndexes.Add(stage);
        Perks.Instance.AddPerk(perk, data.itemId);
        AnalyticsEvent.SeasonPassGetPerk(perk.itemId, Perks.InstanceReadonly.GetState(perk)?.level ?? 0).ServerTrack();
        return true;
    }
}
