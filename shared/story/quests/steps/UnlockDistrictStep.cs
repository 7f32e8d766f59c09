namespace Corvane;

/// <summary>Open a district of the city.</summary>
public class UnlockDistrictStep : QuestStep
{
    /// <summary>The district's number.</summary>
    public int district;
}
