namespace Corvane;

// The weights of quests, and of the items that they ask for. High weights are chosen first. Each time something is chosen, its weight falls, and then
// rises again day by day. So quests and items don't repeat too soon.
public sealed partial class SeasonPassDailyQuests
{
    public int GetWeight(SeasonPassData season, ItemData item) =>
        itemsWeights.TryGetValue(item, out int weight) ? weight : season.dailyQuestsGeneratorData.questItemTypeWeightSettings.maxWeight;

    public int GetWeight(SeasonPassData season, QuestBaseData quest) =>
        questTypesWeights.TryGetValue(quest, out int weight) ? weight : season.dailyQuestsGeneratorData.questTypeWeightSettings.maxWeight;

    /// <summary>Lowers the weights of today's quests and their items, and raises all others.</summary>
    void UpdateWeights(SeasonPassData season, List<QuestProgress> started)
    {
        var items = started.SelectMany(quest => quest.data.elements.OfType<CollectRecipeStep>().SelectMany(step => step.GetItems(quest.GetStep(step))));
        ShiftWeights(questTypesWeights, season.dailyQuestsGeneratorData.questTypeWeightSettings, started.Select(quest => quest.data));
        ShiftWeights(itemsWeights, season.dailyQuestsGeneratorData.questItemTypeWeightSettings, items);
    }

    static void ShiftWeights<T>(ItemCollection<T, int> weights, SeasonPassDailyQuestsGeneratorData.WeightSettings settings, IEnumerable<T> today)
        where T : GameItem
    {
        var chosen = today.DistinctBy(item => item.itemId).ToDictionary(item => item.itemId);
        // Without a stored weight, a quest or item has had the maximum so far. All devices must store new weights in the same order.
        foreach (var item in chosen.Values.OrderBy(item => (int)item.itemId))
            if (!weights.ContainsKey(item))
                weights[item] = settings.maxWeight;

        foreach (var (item, weight) in weights.ToArray())
            weights[item] = chosen.ContainsKey(item.itemId)
                ? Math.Max(weight - settings.decrementWeightValue, 0)
                : Math.Min(weight + settings.incrementWeightValue, settings.maxWeight);
    }
}
