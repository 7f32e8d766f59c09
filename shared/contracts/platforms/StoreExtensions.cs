namespace Corvane.Contracts;

/// <summary>Sets of stores.</summary>
public static class StoreExtensions
{
    public static Store Any() => FlagSet<Store>.Any;

    public static bool IsAny(this Store set) => set == Any();

    public static Store Include(this Store set, Store store) => FlagSet<Store>.Include(set, store);

    public static void IncludeRef(this ref Store set, Store store) => set = set.Include(store);

    /// <summary>Takes the store out. One that isn't in the set changes nothing.</summary>
    public static Store Exclude(this Store set, Store store) => FlagSet<Store>.Exclude(set, store);

    /// <inheritdoc cref="Exclude"/>
    public static void ExcludeRef(this ref Store set, Store store) => set = set.Exclude(store);

    public static Store[] ToArray(this Store set) => FlagSet<Store>.ToArray(set);

    public static string[] ToStringArray(this Store set) => FlagSet<Store>.ToStringArray(set);

    /// <summary>Reads names with commas between them, or a number.</summary>
    public static Store FromString(string? text) => FlagSet<Store>.FromString(text);

    public static Store FromStringArray(IEnumerable<string>? values) => FlagSet<Store>.FromStringArray(values);
}
