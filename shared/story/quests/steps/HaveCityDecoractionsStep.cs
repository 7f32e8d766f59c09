namespace Corvane;

/// <summary>Have so many decorations in the city.</summary>
public class HaveCityDecoractionsStep : SimpleQuestStep
{
    /// <summary>The last ones that the task counts.</summary>
    public int maxElement = 1;
}
