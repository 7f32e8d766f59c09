namespace Corvane;

/// <summary>The quest that comes back every day.</summary>
public class DailyQuestData : QuestBaseData
{
    public int minlevel;

    /// <summary>Added to the time before it is cut into days.</summary>
    public Duration timezone;

    /// <summary>Experience on top of the awards.</summary>
    public LevelDependency expAwards;
}
