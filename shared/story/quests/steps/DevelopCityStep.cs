namespace Corvane;

/// <summary>Let the city grow by so much.</summary>
public class DevelopCityStep : QuestStep
{
    public int population;
    public int prosperity;
}
