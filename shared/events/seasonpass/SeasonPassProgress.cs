using Corvane.Modules;

namespace Corvane;

/// <summary>The player's way through a season. Points lead from stage to stage; the wallet holds those towards the next.</summary>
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
        endTime = Timestamp.Maximum;
        SetSchedule();
    }

    public SeasonPassData data { get; internal set; } = null!;

    /// <summary>Its time is over. Its quests are gone, and their numbers may belong to others by now.</summary>
    public bool completed { get; internal set; }

    /// <summary>The last awards were given. Profiles store the name.</summary>
    public bool awardsRecieved { get; internal set; }

    public Timestamp playerStartTime { get; internal set; }

    /// <summary>-1 before the first.</summary>
    public int lastCompletedStage { get; internal set; } = -1;

    public OrderedHashSet<int> receivedAwardIndexes { get; internal set; } = new();

    /// <summary>Perks count as soon as they work.</summary>
    public OrderedHashSet<int> receivedGoldAwardIndexes { get; internal set; } = new();

    /// <summary>Awards that the player had already, and got diamonds for.</summary>
    public List<(int Stage, bool IsGolden)> compensatedAwards { get; internal set; } = [];

    public List<QuestId> activeLongTermQuests { get; internal set; } = [];

    public List<LongTermQuestData> completedLongTermQuests { get; internal set; } = [];

    /// <summary>So many packs of long-term quests were opened.</summary>
    public int activeLongTermPacks { get; internal set; }

    public SeasonPassDailyQuests dailyQuests { get; internal set; } = new();

    /// <summary>Quests that the player hadn't handed in when its time was over: they may come back to them.</summary>
    public List<QuestProgress> openQuests { get; internal set; } = [];

    public ScheduleId scheduleId { get; internal set; }

    /// <summary>The name of the run. It tells when operators have moved it.</summary>
    public string? guid { get; internal set; }

    [Deadline] public Timestamp endTime { get; internal set; }

    public Timestamp StartTime => scheduleId.ToSchedule().startTime;

    public bool CanBeCompleted => !endTime.IsNull && endTime.Passed;

    public Duration PlayerTimeFromStart => Timestamp.Now - playerStartTime;

    public int CurrentStagePoints => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.pointsItem, 1));

    public bool IsLastStage => lastCompletedStage >= Stages.Length - 1;

    public bool HasGoldenPass => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.goldenPassItem, 1)) > 0;

    /// <summary>The golden side is still worth buying when the season is over.</summary>
    public bool HasLastChance => lastCompletedStage >= 1 && !awardsRecieved && !HasGoldenPass;

    SeasonPassAwardData.AwardPack[] Stages => data.awardsData.awards;

    /// <summary>The stage that the player would have done last with so many points.</summary>
    public int GetStageAtPoints(int points)
    {
        int stage = lastCompletedStage;
        while (stage + 1 < Stages.Length && points >= Stages[stage + 1].points)
            points -= Stages[++stage].points;
        return stage;
    }

    /// <summary>The same once all quests that are done are handed in.</summary>
    public int GetAvailableStage() => GetStageAtPoints(CurrentStagePoints + GetQuestIds().Sum(id =>
        Quests.InstanceReadonly.GetProgress(id) is { CanComplete: true } quest
            ? quest.data.GetAwards(quest).Where(award => award.itemId == data.pointsItem.itemId).Sum(award => award.amount)
            : 0));

    /// <summary>The season has given the player a perk of that type, and it still works.</summary>
    public bool IsPerkReceived(PerkType type) => type != PerkType.None && HasGoldenPass
        && receivedGoldAwardIndexes.Any(stage => Stages.ElementAtOrDefault(stage)?.goldenAward.PerkOrNone?.type == type);

    internal void Start(Duration timezone)
    {
        TryStartLongTermQuests();
        // Who comes back has had today's.
        if (CanUpdateDailyQuests(timezone))
            dailyQuests.UpdateDailyQuests(data, timezone);
        TryUpdateStage();
        // A ticket may have been bought before.
        TryAwardPerks();
    }

    /// <summary>The player was in this run before. What belongs to the wallet follows.</summary>
    internal void Restore(SeasonPass.ClosedRun run)
    {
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
        // What was empty may be stored as nothing.
        Repair();
        ResumeQuests();
        // Perks ended with the season, and are given anew.
        foreach (int stage in receivedGoldAwardIndexes.Where(stage => Stages.ElementAtOrDefault(stage)?.goldenAward.isPerk ?? true).ToArray())
            receivedGoldAwardIndexes.Remove(stage);
    }

    /// <summary>Notes the run to which the season belongs. Seasons that older builds began don't know it.</summary>
    internal void SetSchedule()
    {
        if (scheduleId != ScheduleId.None)
            return;
        var run = data.NearestSchedule;
        scheduleId = run.id;
        endTime = run.IsNone ? Timestamp.Now : run.EndTime;
        guid = run.ToGuid(data.itemId);
    }

    /// <summary>Follows a run that operators have made longer or shorter. One that they have moved is over, and so is one that began while the clock was ahead.</summary>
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

    /// <summary>Pays for all stages that the player's points are enough for.</summary>
    /// <returns>Whether there was one.</returns>
    internal bool TryUpdateStage()
    {
        int before = lastCompletedStage;
        while (lastCompletedStage + 1 < Stages.Length && CurrentStagePoints >= Stages[lastCompletedStage + 1].points)
        {
            Inventory.Instance.Spend(ItemStack.SpecialItem(data.pointsItem, Stages[lastCompletedStage + 1].points),
                new(TransactionSource.SeasonPassStageFinish, data.itemId, lastCompletedStage));
            lastCompletedStage++;
        }
        return lastCompletedStage > before;
    }

    /// <summary>Perks work from their stage on; nobody has to take them.</summary>
    internal bool TryAwardPerks()
    {
        if (!HasGoldenPass)
            return false;
        bool any = false;
        for (int stage = 0; stage <= lastCompletedStage; stage++)
            any |= TryAwardPerk(stage);
        return any;
    }

    /// <summary>Makes what an older build hasn't stored, and leaves out what the content no longer has.</summary>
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

    /// <summary>Quests that are gone from the content have left their numbers to others.</summary>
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
