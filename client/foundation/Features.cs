namespace Corvane;

/// <summary>Finds everything that the features add to the game.</summary>
public static class Features
{
    /// <summary>The parts of all features, including those of other programs that contain the game, such as tests.</summary>
    static readonly IFeaturePart[] Parts =
    [
        .. ProjectAssemblies.ReferringTo(typeof(Feature).Assembly)
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract)
            .OrderBy(type => type.FullName, StringComparer.Ordinal)
            .SelectMany(type => ((Feature)Activator.CreateInstance(type)!).Parts),
    ];

    /// <summary>Returns all parts of a type, sorted by <see cref="IOrderedPart.Order"/> if they have one.</summary>
    public static IReadOnlyList<T> All<T>() where T : IFeaturePart => OfType<T>.Parts;

    /// <summary>Throws if two parts of one type have the same <see cref="IOrderedPart.Order"/>. Otherwise, feature names would decide their order.</summary>
    public static void Check()
    {
        var alike = Parts.OfType<IOrderedPart>().GroupBy(part => (part.GetType(), part.Order)).Where(group => group.Count() > 1);
        if (alike.FirstOrDefault() is { Key: var (type, order) })
            throw new InvalidOperationException($"Several features have a {type.Name} with the order {order}");
    }

    static class OfType<T> where T : IFeaturePart
    {
        public static readonly T[] Parts = [.. Features.Parts.OfType<T>().OrderBy(part => (part as IOrderedPart)?.Order)];
    }
}
