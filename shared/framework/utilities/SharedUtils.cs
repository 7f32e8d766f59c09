using System.Text.RegularExpressions;
using Corvane.Modules;

namespace Corvane;

/// <summary>Prices in diamonds, payments for ending waiting times, and small helper methods.</summary>
public static partial class SharedUtils
{
    public static bool IsAnyExists(IEnumerable<ItemStack>? stacks) => stacks?.Any(stack => stack.exists) ?? false;

    public static bool IsEmpty(IEnumerable<ItemStack>? stacks) => !IsAnyExists(stacks);

    /// <summary>Whether all requirements are met. Null means that no unmet requirement is left.</summary>
    public static bool Satisfied(this Requirement? requirement) => requirement == null;

    public static void MustBeSatisfied(Requirement? requirement)
    {
        if (!Satisfied(requirement))
            RequestBase.Fail("Requirements not met: " + requirement);
    }

    /// <summary>Creates an object of a type that is only known at run time. The constructor may be private.</summary>
    public static object New(Type type) => Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>Replaces everything except letters, digits and underscores.</summary>
    public static string ToSlug(string text, string replacement = "") => NonWord().Replace(text, replacement);

    /// <summary>Removes spaces from a product id, because stores don't allow them.</summary>
    public static void MakeIAPValid(ref string productId) => productId = Blanks().Replace(productId, "");

    /// <summary>Returns the first lines of a stack trace that aren't about .NET's own code. If there are no such lines, returns the whole trace.</summary>
    public static string GetStackTrace(Exception exception, int maxFrames = 10)
    {
        string trace = exception.StackTrace ?? "";
        string[] lines = [.. trace.Split('\n').Where(line => !FrameworkLine().IsMatch(line.Trim())).Take(maxFrames)];
        return lines.Length == 0 ? trace : string.Join('\n', lines);
    }

    [GeneratedRegex(@"\W+")]
    private static partial Regex NonWord();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();

    [GeneratedRegex(@"\bSystem\.|---")]
    private static partial Regex FrameworkLine();
}
