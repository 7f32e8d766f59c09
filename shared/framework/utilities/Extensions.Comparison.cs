namespace Corvane;

// Compares a number with the target of a requirement, such as "less than 5 coins". If the target is 0, there is no requirement.
public static partial class Extensions
{
    /// <summary>Returns whether a number meets a requirement. Also true if there is none.</summary>
    public static bool IsMet(this CompareType type, int actual, int target) => Compare(type, actual, target) ?? true;

    /// <summary>Returns whether a comparison has a certain result. Always false if there is no requirement, because nothing is compared then.</summary>
    /// <param name="type">How to compare the numbers.</param>
    /// <param name="actual">The number to check.</param>
    /// <param name="target">The number with which it is compared.</param>
    /// <param name="inverse">The result to check for: false if the number violates the requirement, true if it meets it.</param>
    public static bool CompareResult(CompareType type, int actual, int target, bool inverse = false) => Compare(type, actual, target) == inverse;

    /// <summary>Returns whether a number meets a requirement. Null if there is none, because the target is 0 or the type isn't defined.</summary>
    static bool? Compare(CompareType type, int actual, int target) => type switch
    {
        _ when target < 1 => null,
        CompareType.Less => actual < target,
        CompareType.Equal => actual == target,
        CompareType.GreaterOrEqual => actual >= target,
        _ => null,
    };
}
