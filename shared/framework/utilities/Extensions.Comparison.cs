namespace Corvane;

// Checks conditions that compare two numbers.
public static partial class Extensions
{
    /// <summary>Returns whether a condition such as "less than 5" is violated. A <paramref name="target"/> below 1 disables the condition.</summary>
    /// <param name="type">How to compare the numbers.</param>
    /// <param name="actual">The player's number.</param>
    /// <param name="target">The number in the condition.</param>
    /// <param name="inverse">Whether to return if the condition is met, instead of violated.</param>
    /// <returns>Always false if the condition is disabled.</returns>
    public static bool CompareResult(CompareType type, int actual, int target, bool inverse = false)
    {
        if (target < 1)
            return false;
        bool? isMet = type switch
        {
            CompareType.Less => actual < target,
            CompareType.Equal => actual == target,
            CompareType.GreaterOrEqual => actual >= target,
            _ => null,
        };
        // Also false for unknown types: null equals neither true nor false.
        return isMet == inverse;
    }
}
