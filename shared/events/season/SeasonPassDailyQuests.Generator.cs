using Corvane.Modules;

namespace Corvane;

// Chooses the quests of a new day and their targets.
public sealed partial class SeasonPassDailyQuests
{
    public int currentLevel => Inventory.InstanceReadonly.level;

    public int GetWeight(SeasonPassData season, ItemData item) =>
        itemsWeights.TryGetValue(item, out int weight) ? weight : season.dailyQuestsGeneratorData.questItemTypeWeightSettings.maxWeight;

    public int GetWeight(SeasonPassData season, QuestBaseData quest) =>
        questTypesWeights.TryGetValue(quest, out int weight) ? weight : season.dailyQuestsGeneratorData.questTypeWeightSettings.maxWeight;

    internal void UpdateDailyQuests(SeasonPassData season, Duration timezone)
    {
        int today = GameTime.CurrentDay(timezone.ClampTimezone());
        var dayEnd = Timestamp.DayStart(today + 1, timezone.ClampTimezone());
        var made = CreateQuests(season, dayEnd).Select((quest, index) => new QuestState { id = quest.questId, index = index, day = today }).ToArray();
        foreach (var state in quests)
            state.ready = CanCompleteQuest(state);
        quests.AddRange(made);
        day = today;
        generationsCount++;
    }

    /// <summary>Starts the quests of a new day.</summary>
    /// <remarks>Client and server must use the same random numbers in the same order.</remarks>
    List<QuestProgress> CreateQuests(SeasonPassData season, Timestamp dayEnd)
    {
        var settings = season.dailyQuestsGeneratorData;
        var candidates = (IsInitialCreation(season) ? settings.initialDailyQuests : settings.dailyQuests)
            .Where(quest => StepAvailable(season, quest.elements.FirstOrDefault()) && HasTarget(season, quest)).ToList();
        RemoveConflictedTypes(candidates);

        var started = new List<QuestProgress>();
        if (StartPromoQuest(season, dayEnd) is { } fromEvent)
            started.Add(fromEvent);
        candidates.Shuffle();
        var chosen = candidates.OrderByDescending(quest => GetWeight(season, quest)).Take(settings.maxQuests - started.Count).ToArray();
        started.AddRange(Quests.Instance.StartQuests(chosen).OfType<QuestProgress>());

        foreach (var quest in started)
        {
            quest.SetTargets(step => GetCustomData(season, step));
            quest.TrackSeasonOrderNew(daily: true);
        }
        UpdateWeights(season, started);
        return started;
    }

    /// <summary>Removes the quest about either the order board or the bureau, chosen at random, so that a day never has both.</summary>
    static void RemoveConflictedTypes(List<SeasonPassDailyQuestData> candidates)
    {
        var board = Find(Quests.QuestTrigger.OrderCompleted);
        var bureau = Find(Quests.QuestTrigger.BureauOrderCompleted);
        if (board is not null && bureau is not null)
            candidates.Remove(RNG.Instance.Next() % 2 == 0 ? board : bureau);

        SeasonPassDailyQuestData? Find(Quests.QuestTrigger trigger) =>
            candidates.Find(quest => quest.elements.FirstOrDefault() is GenericTriggerStep step && step.trigger == trigger);
    }

    /// <summary>Starts a quest about a running event, as the first quest of the day. Returns null if no running event has a suitable quest.</summary>
    /// <remarks>Leaves out events that end before the player's day does, because their quests would disappear with them.</remarks>
    QuestProgress? StartPromoQuest(SeasonPassData season, Timestamp dayEnd)
    {
        var candidates = Promotions.InstanceReadonly.progress.Values.OfType<TLEEventPromoProgress>()
            .Where(race => race.StartTime.Passed && race.EndTime >= dayEnd)
            .SelectMany(race => ((EventData)race.Data).seasonPassDailyQuests.Where(quest => HasTarget(season, quest)).Select(quest => (quest, race.guid)))
            .ToList();
        if (candidates.Count == 0)
            return null;
        candidates.Shuffle();
        var (chosen, run) = candidates.OrderByDescending(candidate => GetWeight(season, candidate.quest)).First();
        var started = Quests.Instance.TryStartQuest(chosen);
        if (started is MinigameQuestProgress game)
            game.promoEventGuid = run;
        return started;
    }

    /// <summary>Returns whether the player's level and tutorials allow a task. The bureau, for example, must be unlocked for tasks about it.</summary>
    bool StepAvailable(SeasonPassData season, QuestStep? step) => step switch
    {
        GenericTriggerStep { trigger: Quests.QuestTrigger.BureauOrderCompleted } => currentLevel >= ArchitectureBureauData.Instance.Level,
        GenericTriggerStep { trigger: Quests.QuestTrigger.BlastLevelCompleted } => IsInitialCreation(season)
            ? Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast)
            : currentLevel >= BlastData.Instance.Level,
        CollectRecipeStep collect => currentLevel >= GetMinBuildingLevel(season, collect),
        _ => currentLevel > 0,
    };

    /// <summary>Returns whether a target can be chosen for every task of the quest.</summary>
    bool HasTarget(SeasonPassData season, QuestBaseData quest) => quest.elements.All(step => step switch
    {
        GenericTriggerStep generic => season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger) is not null,
        CollectRecipeStep collect => GetItems(season, collect).Count > 0,
        _ => true,
    });

    int GetMinBuildingLevel(SeasonPassData season, CollectRecipeStep step) =>
        GetBuildings(season, step).Select(building => building.GetPerInstanceData(0).requiredLevel).DefaultIfEmpty(int.MaxValue).Min();

    IEnumerable<ProductionBuildingData> GetBuildings(SeasonPassData season, CollectRecipeStep step) =>
        GetSettings(season, step) is { } settings ? ItemsMap.Instance.AvailableProductionBuildings(currentLevel).Where(settings.Allows) : [];

    SeasonPassDailyQuestsGeneratorData.AvailableBuildingsData? GetSettings(SeasonPassData season, CollectRecipeStep step) =>
        season.dailyQuestsGeneratorData.GetAvailableBuildingData(step.itemSource, IsInitialCreation(season));

    /// <summary>Returns the items that a task may ask for. Items from several recipes appear several times, so they are chosen more often.</summary>
    List<ItemData> GetItems(SeasonPassData season, CollectRecipeStep step) =>
    [
        .. from building in GetBuildings(season, step)
        from recipe in building.recipes!.elements
        where recipe.CanUse
        from reward in recipe.rewards
        where reward.item is not null && GetSettings(season, step)!.Allows(reward.itemId)
        select reward.item,
    ];

    /// <summary>Creates the target of a task, or returns null if the configured target applies.</summary>
    /// <remarks>Each task needs a target of a certain class, because profiles store only the target's values, not its class.</remarks>
    QuestProgress.BaseQuestStepData? GetCustomData(SeasonPassData season, QuestStep step) => step switch
    {
        GenericTriggerStep generic =>
            new QuestProgress.BaseQuestStepData { value = season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger)!.Value },
        CollectRecipeStep collect => GetCustomDataForRecipe(season, collect),
        MinigameLevelCompleteStep game => new QuestProgress.BaseQuestStepData { value = DrawTarget(game) },
        _ => null,
    };

    static int DrawTarget(MinigameLevelCompleteStep step)
    {
        int value = RNG.Instance.Range(step.targetRange.min, step.targetRange.max + 1), factor = step.targetRangeFactor;
        if (!step.RoundTargetValue)
            return value;
        int below = value / factor * factor;
        return below >= 1 && value - below < factor / 2 ? below : below + factor;
    }

    QuestProgress.ItemQuestStepData GetCustomDataForRecipe(SeasonPassData season, CollectRecipeStep step)
    {
        var item = GetItems(season, step).Shuffle().OrderByDescending(item => GetWeight(season, item)).First();
        return new() { value = GetCustomValueForRecipe(season, step, item), anyItem = [item] };
    }

    /// <summary>Returns how many pieces of an item a task asks for.</summary>
    /// <remarks>Client and server must get the same number, so don't change the precision or the rounding. Halves are rounded to even numbers.</remarks>
    int GetCustomValueForRecipe(SeasonPassData season, CollectRecipeStep step, ItemData item)
    {
        var settings = season.dailyQuestsGeneratorData;
        return step.itemSource switch
        {
            ItemSource.Factory => Round(Share(settings.factoriesCoeffs)),
            ItemSource.Field => Round(Share(settings.fieldsCoeffs)),
            ItemSource.Animals => Round(Share(settings.farmsCoeffs) * (settings.useFarmsRate * item.GetProductionBuildingLimit())),
            _ => 1,
        };

        float Share(LevelDependency coefficients) => settings.questAwardPointsValue / Divisor(coefficients.GetAtLevel(currentLevel)) / Divisor(item.complexity);

        static float Divisor(float value) => value > 0 ? value : 1;

        static int Round(float value) => Math.Max(1, IntMath.Truncate(MathF.Round(value)));
    }

    /// <summary>Lowers the weights of today's quests and items, so that they don't repeat too soon. Raises all other weights.</summary>
    void UpdateWeights(SeasonPassData season, List<QuestProgress> started)
    {
        var settings = season.dailyQuestsGeneratorData;
        Update(questTypesWeights, settings.questTypeWeightSettings, started.Select(quest => quest.data));
        var asked = started.SelectMany(quest => quest.data.elements.OfType<CollectRecipeStep>().SelectMany(step => step.GetItems(quest.GetStep(step))));
        Update(itemsWeights, settings.questItemTypeWeightSettings, asked);

        static void Update<T>(ItemCollection<T, int> weights, SeasonPassDailyQuestsGeneratorData.WeightSettings settings, IEnumerable<T> today)
            where T : GameItem
        {
            var used = today.DistinctBy(item => item.itemId).ToDictionary(item => item.itemId);
            foreach (var (item, weight) in weights.ToArray())
                weights[item] = used.Remove(item.itemId)
                    ? Math.Max(weight - settings.decrementWeightValue, 0)
                    : Math.Min(weight + settings.incrementWeightValue, settings.maxWeight);
            foreach (var item in used.Values.OrderBy(item => (int)item.itemId))
                weights[item] = settings.maxWeight - settings.decrementWeightValue;
        }
    }
}
