namespace Corvane;

/// <summary>The quests that are available in the game.</summary>
public class QuestsData : GameItemSingleton<QuestsData>
{
    /// <summary>The template for quests about upgrades of town buildings.</summary>
    public QuestBaseData? genCityBuildingQuest;

    /// <summary>The available quests. Their icons on the main screen have the same order.</summary>
    public QuestBaseData[] quests = [];

    /// <summary>The available quests for the current player. A/B tests can replace some of them.</summary>
    public IEnumerable<QuestBaseData> Quests => quests.Select(quest => quest.ToVariant());

    /// <summary>Returns the position of a quest's icon among all icons, or -1 if the quest isn't available.</summary>
    public int GetIconOrder(QuestBaseData quest) => Array.FindIndex(quests, other => other.itemId == quest.itemId);

    public bool IsEnabled(QuestBaseData quest) => GetIconOrder(quest) >= 0;
}
