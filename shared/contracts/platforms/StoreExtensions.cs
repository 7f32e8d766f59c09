namespace Corvane.Contracts;

/// <summary>Extension methods for sets of stores.</summary>
public static class StoreExtensions
{
    public static Store Any() => FlagSet<Store>.Any;

    public static bool IsAny(this Store set) => set == Any();

    public static Store Include(this Store set, Store store) => FlagSet<Store>.Include(set, store);

    public static void IncludeRef(this ref Store set, Store store) => set = set.Include(store);

    /// <summary>Returns the set without this store.</summary>
    public static Store Exclude(this Store set, Store store) => FlagSet<Store>.Exclude(set, store);

    /// <summary>Removes a store from the set.</summary>
    public static void ExcludeRef(this ref Store set, Store store) => set = set.Exclude(store);

    public static Store[] ToArray(this Store set) => FlagSet<Store>.ToArray(set);

    public static string[] ToStringArray(this Store set) => FlagSet<Store>.ToStringArray(set);

    /// <summary>Reads a set from names separated by commas, or from a number.</summary>
    public static Store FromString(string? text) => FlagSet<Store>.FromString(text);

    public static Store FromStringArray(IEnumerable<string>? values) => FlagSet<Store>.FromStringArray(values);
}
