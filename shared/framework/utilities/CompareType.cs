namespace Corvane;

/// <summary>How a requirement compares the player's value with its target.</summary>
public enum CompareType
{
    Less = 0,
    Equal = 1,
    GreaterOrEqual = 2,
}
