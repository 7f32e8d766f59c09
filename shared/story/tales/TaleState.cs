namespace Corvane;

/// <summary>How far the player is with a tale, or with one of its actions.</summary>
public enum TaleState
{
    NotStarted = 0,
    Active = 1,
    Completed = 2,
}
