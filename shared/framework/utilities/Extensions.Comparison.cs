namespace Corvane;

// Compares a number with the target of a requirement, such as "less than 5 coins". If the target is 0 or negative, there is no requirement.
public static partial class Extensions
{
    /// <summary>Returns whether a number meets a requirement. Also true if there is none.</summary>
    public static bool IsMet(this CompareType type, int actual, int target) => Compare(type, actual, target) ?? true;

    /// <summary>Returns whether a number violates a requirement. False if there is none. <see cref="IsMet"/> is easier to read.</summary>
    /// <param name="inverse">Whether to return the opposite: whether the number meets the requirement. Still false if there is none.</param>
    public static bool CompareResult(CompareType type, int actual, int target, bool inverse = false)
    {
        bool? isMet = Compare(type, actual, target);
        return inverse ? isMet == true : isMet == false;
    }

    /// <summary>Returns whether a number meets a requirement. Null if there is none, or if the type isn't defined.</summary>
    static bool? Compare(CompareType type, int actual, int target)
    {
        if (target <= 0)
            return null;
        return type switch
        {
            CompareType.Less => actual < target,
            CompareType.Equal => actual == target,
            CompareType.GreaterOrEqual => actual >= target,
            _ => null,
        };
    }
}
