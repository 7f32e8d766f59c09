namespace Corvane;

/// <summary>The quests in play.</summary>
public class QuestsData : GameItemSingleton<QuestsData>
{
    /// <summary>The template for the quests that go with new city buildings.</summary>
    public QuestBaseData? genCityBuildingQuest;

    /// <summary>In the order of their icons.</summary>
    public QuestBaseData[] quests = [];
}
