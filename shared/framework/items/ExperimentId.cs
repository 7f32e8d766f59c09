namespace Corvane;

/// <summary>Names an A/B test group.</summary>
public enum ExperimentId : ulong
{
    None = 0,
}
