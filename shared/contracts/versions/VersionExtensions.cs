namespace Corvane;

/// <summary>Extension methods for sequences of versions.</summary>
public static class VersionExtensions
{
    /// <summary>Returns the highest version, or null if there is none. If several are equal, returns the first.</summary>
    public static Version<T>? Latest<T>(this IEnumerable<Version<T>?> versions) where T : IEquatable<T> =>
        versions.Where(version => version is not null).Aggregate((Version<T>?)null, (best, version) =>
            best is null || version!.CompareTo(best) > 0 ? version : best);

    /// <summary>Returns the lowest version, or null if there is none. If several are equal, returns the first.</summary>
    public static Version<T>? Oldest<T>(this IEnumerable<Version<T>?> versions) where T : IEquatable<T> =>
        versions.Where(version => version is not null).Aggregate((Version<T>?)null, (best, version) =>
            best is null || version!.CompareTo(best) < 0 ? version : best);

    public static IEnumerable<Version<T>> Filter<T>(this IEnumerable<Version<T>> versions, string? prefix, T value)
        where T : IEquatable<T> =>
        versions.Where(version => version.Prefix == prefix && version.Value.Equals(value));

    public static Dictionary<(T value, string? prefix), IEnumerable<Version<T>>> Group<T>(this IEnumerable<Version<T>> versions)
        where T : IEquatable<T> =>
        versions.GroupBy(version => (version.Value, version.Prefix)).ToDictionary(group => group.Key, IEnumerable<Version<T>> (group) => group);
}
