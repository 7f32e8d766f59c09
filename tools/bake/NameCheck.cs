namespace Corvane.Bake;

/// <summary>Checks the names of art that a developer enters on the command line.</summary>
static class NameCheck
{
    const int MostSimilar = 10;

    /// <summary>Finds the first unknown name. Returns an error message that lists similar names, or null if all names are known.</summary>
    /// <param name="names">The names to check.</param>
    /// <param name="known">The names of all art of this kind.</param>
    /// <param name="allowsPatterns">Whether <c>house*</c> stands for all names that begin with "house".</param>
    public static string? FindError(IEnumerable<string> names, IEnumerable<string> known, bool allowsPatterns = false)
    {
        foreach (string name in names)
        {
            bool isPattern = allowsPatterns && name.EndsWith('*');
            if (!known.Any(other => isPattern ? other.StartsWith(name[..^1], StringComparison.Ordinal) : other == name))
                return $"There is no \"{name}\". Similar names: {string.Join(", ", FindSimilar(name.TrimEnd('*'), known))}";
        }
        return null;
    }

    static IEnumerable<string> FindSimilar(string name, IEnumerable<string> known) => known
        .GroupBy(other => CountChanges(name, other))
        .MinBy(group => group.Key)!
        .OrderBy(other => other.Length)
        .Take(MostSimilar);

    /// <summary>Returns how many letters must be changed, added or removed to turn a name into a part of another one. Ignores case.</summary>
    static int CountChanges(string name, string other)
    {
        // Element i is the number of changes that turn the first i letters of the name into a part of the other one that ends at the current letter.
        int[] changes = [.. Enumerable.Range(0, name.Length + 1)];
        int fewest = name.Length;
        foreach (char letter in other)
        {
            int diagonal = 0;
            for (int i = 1; i < changes.Length; i++)
            {
                int replaced = diagonal + (char.ToLowerInvariant(name[i - 1]) == char.ToLowerInvariant(letter) ? 0 : 1);
                diagonal = changes[i];
                changes[i] = Math.Min(replaced, Math.Min(changes[i - 1], diagonal) + 1);
            }
            fewest = Math.Min(fewest, changes[^1]);
        }
        return fewest;
    }
}
