namespace Corvane;

/// <summary>All that the features add, by its type.</summary>
public static class Features
{
    /// <summary>Programs that show the game in their own way may have features, too.</summary>
    static readonly IFeaturePart[] Parts =
    [
        .. ProjectAssemblies.ReferringTo(typeof(Feature).Assembly)
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract)
            .OrderBy(type => type.FullName, StringComparer.Ordinal)
            .SelectMany(type => ((Feature)Activator.CreateInstance(type)!).Parts),
    ];

    /// <summary>In their order, if they have one.</summary>
    public static IReadOnlyList<T> All<T>() where T : IFeaturePart => OfType<T>.Parts;

    /// <summary>For the start of a process: two that want the same place would change places from build to build.</summary>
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
