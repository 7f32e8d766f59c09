namespace Corvane;

// Requirements that compare a number with a target, such as "less than 5 coins". A target of 0 means that there is no requirement.
public static partial class Extensions
{
    /// <summary>Returns whether a number meets a requirement. Also true if there is no requirement, or its type is unknown.</summary>
    public static bool IsMet(this CompareType type, int actual, int target) => target < 1 || type switch
    {
        CompareType.Less => actual < target,
        CompareType.Equal => actual == target,
        CompareType.GreaterOrEqual => actual >= target,
        _ => true,
    };

    /// <summary>Returns whether a number violates a requirement. Always false if there is no requirement, or its type is unknown.</summary>
    /// <param name="type">How to compare the numbers.</param>
    /// <param name="actual">The number to check.</param>
    /// <param name="target">The number with which it is compared.</param>
    /// <param name="inverse">Whether to return true if the number meets the requirement, instead of violating it.</param>
    public static bool CompareResult(CompareType type, int actual, int target, bool inverse = false)
    {
        bool isRequired = target >= 1 && Enum.IsDefined(type);
        return isRequired && type.IsMet(actual, target) == inverse;
    }
}
