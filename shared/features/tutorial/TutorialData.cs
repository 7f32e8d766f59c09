namespace Corvane;

/// <summary>What tutorials change about the rules while they run.</summary>
public class TutorialData : GameItemSingleton<TutorialData>
{
    public TutorialSpeedup[] customSpeedups = [];
}

/// <summary>While the tutorial runs, every speed-up has this price.</summary>
public class TutorialSpeedup
{
    public TutorialId id;
    public int cashCost;
}
