namespace Corvane;

/// <summary>The state of a tale, or of one of its actions.</summary>
public enum TaleState
{
    NotStarted = 0,
    Active = 1,
    Completed = 2,
}
