using Corvane.Modules;

namespace Corvane;

// Chooses and starts the quests of a new day. SeasonPassDailyQuests.Weights.cs determines which ones come first, and SeasonPassDailyQuests.Targets.cs what
// they ask for.
public sealed partial class SeasonPassDailyQuests
{
    public int currentLevel => Inventory.InstanceReadonly.level;

    /// <summary>Starts the quests of a new day. Those of earlier days stay until the next call of <see cref="CompleteQuests"/>.</summary>
    /// <param name="season">The season.</param>
    /// <param name="timezone">The offset of the device's time zone from UTC.</param>
    internal void UpdateDailyQuests(SeasonPassData season, Duration timezone)
    {
        int today = GameTime.CurrentDay(timezone.ClampTimezone());
        var dayEnd = Timestamp.DayStart(today + 1, timezone.ClampTimezone());
        var started = CreateQuests(season, dayEnd);
        // Earlier quests can't advance any more. This stores which of them are done.
        foreach (var earlier in quests)
            earlier.ready = CanCompleteQuest(earlier);
        quests.AddRange(started.Select((quest, index) => new QuestState { id = quest.questId, index = index, day = today }));
        day = today;
        generationsCount++; // The first days have easier quests, see IsInitialCreation.
    }

    /// <summary>Starts the quests of a new day: at most one about an event, and others from the season's list.</summary>
    List<QuestProgress> CreateQuests(SeasonPassData season, Timestamp dayEnd)
    {
        var candidates = GetAvailableQuests(season);
        // From here to SetTargets, the steps draw random numbers. Client and server must draw the same ones, so the order must not change.
        RemoveConflictedTypes(candidates);
        var started = new List<QuestProgress>();
        if (StartPromoQuest(season, dayEnd) is { } aboutEvent)
            started.Add(aboutEvent);
        var chosen = Choose(season, candidates, count: season.dailyQuestsGeneratorData.maxQuests - started.Count);
        started.AddRange(Quests.Instance.StartQuests(chosen).OfType<QuestProgress>());
        foreach (var quest in started)
            quest.SetTargets(step => GetCustomData(season, step));

        foreach (var quest in started)
            quest.TrackSeasonOrderNew(daily: true);
        UpdateWeights(season, started);
        return started;
    }

    /// <summary>Returns the quests of the season's list that the player can get today. Each consists of a single task.</summary>
    List<SeasonPassDailyQuestData> GetAvailableQuests(SeasonPassData season)
    {
        var settings = season.dailyQuestsGeneratorData;
        var all = IsInitialCreation(season) ? settings.initialDailyQuests : settings.dailyQuests;
        return [.. all.Where(quest => StepAvailable(season, quest.elements.FirstOrDefault()) && HasTarget(season, quest))];
    }

    /// <summary>Returns whether the player's level and tutorials allow a task. The bureau, for example, must be unlocked for tasks about it.</summary>
    bool StepAvailable(SeasonPassData season, QuestStep? step) => step switch
    {
        GenericTriggerStep { trigger: Quests.QuestTrigger.BureauOrderCompleted } => currentLevel >= ArchitectureBureauData.Instance.Level,
        GenericTriggerStep { trigger: Quests.QuestTrigger.BlastLevelCompleted } => IsInitialCreation(season)
            ? Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast)
            : currentLevel >= BlastData.Instance.Level,
        CollectRecipeStep collect => currentLevel >= GetMinBuildingLevel(season, collect),
        _ => true,
    };

    /// <summary>Returns the lowest level at which the player can have a building for a task about products. Null if no building is suitable.</summary>
    int? GetMinBuildingLevel(SeasonPassData season, CollectRecipeStep step) =>
        GetSettings(season, step)?.GetBuildings(currentLevel).Min(building => (int?)building.GetPerInstanceData(0).requiredLevel);

    /// <summary>Removes the quest about either the order board or the bureau, chosen at random, so that a day never has both.</summary>
    static void RemoveConflictedTypes(List<SeasonPassDailyQuestData> candidates)
    {
        var board = Find(Quests.QuestTrigger.OrderCompleted);
        var bureau = Find(Quests.QuestTrigger.BureauOrderCompleted);
        if (board is null || bureau is null)
            return;
        bool isBoardRemoved = RNG.Instance.Next() % 2 == 0;
        candidates.Remove(isBoardRemoved ? board : bureau);

        SeasonPassDailyQuestData? Find(Quests.QuestTrigger trigger) =>
            candidates.Find(quest => quest.elements.FirstOrDefault() is GenericTriggerStep step && step.trigger == trigger);
    }

    /// <summary>Starts a quest about a running event. Returns null if no running event has a suitable quest.</summary>
    /// <remarks>Leaves out events that end before the player's day does, because their quests would disappear with them.</remarks>
    QuestProgress? StartPromoQuest(SeasonPassData season, Timestamp dayEnd)
    {
        var candidates = (
            from running in Promotions.InstanceReadonly.progress.Values.OfType<TLEEventPromoProgress>()
            where running.StartTime.Passed && running.EndTime >= dayEnd
            from quest in running.Data.seasonPassDailyQuests
            where HasTarget(season, quest)
            select (Quest: quest, EventGuid: running.guid)).ToList();
        if (candidates.Count == 0)
            return null;

        // The shuffle decides between quests of the same weight.
        var chosen = candidates.Shuffle().OrderByDescending(candidate => GetWeight(season, candidate.Quest)).First();
        var started = Quests.Instance.TryStartQuest(chosen.Quest);
        if (started is MinigameQuestProgress game)
            game.promoEventGuid = chosen.EventGuid;
        return started;
    }

    /// <summary>Returns the quests with the highest weights. Chooses at random between quests of the same weight.</summary>
    SeasonPassDailyQuestData[] Choose(SeasonPassData season, List<SeasonPassDailyQuestData> candidates, int count) =>
        [.. candidates.Shuffle().OrderByDescending(quest => GetWeight(season, quest)).Take(count)];
}
