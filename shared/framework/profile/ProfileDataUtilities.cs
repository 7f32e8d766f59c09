using System.Text;

namespace Corvane;

/// <summary>Compares the results of client and server for the same request.</summary>
public static class ProfileDataUtilities
{
    /// <summary>Returns a text that shows both versions of each module that differs, or null if all modules are equal.</summary>
    public static string? CompareDiff(ProfileData first, ProfileData other, string firstName, string otherName)
    {
        StringBuilder? text = null;
        foreach (var (module, document) in first.Data!)
            if (!BsonExtensions.BsonDataEquals(document, other[module]))
                AppendDiff(ref text, module, firstName, document.ToDebugString(), otherName, other[module]?.ToDebugString());
        foreach (var (module, document) in other.Data!)
            if (first[module] == null)
                AppendDiff(ref text, module, firstName, null, otherName, document.ToDebugString());
        return text?.ToString();
    }

    public static void AppendDiff(
        ref StringBuilder? text, string module, string firstName, string? firstText, string otherName, string? otherText)
    {
        text ??= new();
        text.Append($"Difference in {module}:\n");
        text.Append($"{firstName}: {firstText ?? "<none>"}\n");
        text.Append($"{otherName}: {otherText ?? "<none>"}\n");
    }
}
