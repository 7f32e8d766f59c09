namespace Corvane;

/// <summary>What the player works towards all the time.</summary>
public class MainGoalData : QuestBaseData
{
    public int minlevel;
}
