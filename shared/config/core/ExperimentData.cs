namespace Corvane;

/// <summary>An A/B test: its groups, and the switches that say whom it concerns.</summary>
public class ExperimentData : GameItemBase
{
    public string[] groupNames = ["control", "test"];
}
