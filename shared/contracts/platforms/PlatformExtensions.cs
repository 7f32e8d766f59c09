namespace Corvane.Contracts;

/// <summary>Extension methods for sets of platforms.</summary>
public static class PlatformExtensions
{
    public static Platform Any() => FlagSet<Platform>.Any;

    public static bool IsAny(this Platform set) => set == Any();

    public static Platform Include(this Platform set, Platform platform) => FlagSet<Platform>.Include(set, platform);

    public static void IncludeRef(this ref Platform set, Platform platform) => set = set.Include(platform);

    /// <summary>Returns the set without this platform.</summary>
    public static Platform Exclude(this Platform set, Platform platform) => FlagSet<Platform>.Exclude(set, platform);

    /// <summary>Removes a platform from the set.</summary>
    public static void ExcludeRef(this ref Platform set, Platform platform) => set = set.Exclude(platform);

    public static Platform[] ToArray(this Platform set) => FlagSet<Platform>.ToArray(set);

    public static string[] ToStringArray(this Platform set) => FlagSet<Platform>.ToStringArray(set);

    /// <summary>Reads a set from names separated by commas, or from a number.</summary>
    public static Platform FromString(string? text) => FlagSet<Platform>.FromString(text);

    public static Platform FromStringArray(IEnumerable<string>? values) => FlagSet<Platform>.FromStringArray(values);
}
