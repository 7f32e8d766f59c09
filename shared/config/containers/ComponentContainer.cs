namespace Corvane;

/// <summary>A container whose components are found by their classes.</summary>
public abstract class ComponentContainer<T> : GameItemContainer<T> where T : GameItemComponent
{
    Dictionary<Type, Array> _byType = [];

    public override void Init()
    {
        base.Init();
        _byType = (
            from element in elements
            from type in TypesOf(element)
            group element by type).ToDictionary(group => group.Key, group => ToArray(group.Key, [.. group]));
    }

    /// <summary>All components of a class or with an interface, in the designer's order.</summary>
    public TComp[] GetComponents<TComp>() where TComp : class => _byType.TryGetValue(typeof(TComp), out var found) ? (TComp[])found : [];

    /// <summary>The first one, or none.</summary>
    public TComp? GetComponent<TComp>() where TComp : class => GetComponents<TComp>().FirstOrDefault();

    public TComp? GetComponent<TComp>(FileId fileId) where TComp : class => this[fileId] as TComp;

    /// <summary>Its interfaces, and its classes up to the one that all components share.</summary>
    static IEnumerable<Type> TypesOf(T element)
    {
        foreach (var contract in element.GetType().GetInterfaces())
            yield return contract;
        for (var type = element.GetType(); type != typeof(T); type = type.BaseType!)
            yield return type;
    }

    static Array ToArray(Type type, T[] components)
    {
        var array = Array.CreateInstance(type, components.Length);
        Array.Copy(components, array, components.Length);
        return array;
    }
}
