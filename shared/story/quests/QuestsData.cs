namespace Corvane;

/// <summary>The quests in play.</summary>
public class QuestsData : GameItemSingleton<QuestsData>
{
    /// <summary>The template for the quests that go with new city buildings.</summary>
    public QuestBaseData? genCityBuildingQuest;

    /// <summary>In the order of their icons.</summary>
    public QuestBaseData[] quests = [];

    /// <summary>As the current player's experiments make them.</summary>
    public IEnumerable<QuestBaseData> Quests => quests.Select(quest => quest.ToVariant());

    /// <summary>-1 for a quest that isn't in play.</summary>
    public int GetIconOrder(QuestBaseData quest) => Array.FindIndex(quests, other => other.itemId == quest.itemId);

    public bool IsEnabled(QuestBaseData quest) => GetIconOrder(quest) >= 0;
}
