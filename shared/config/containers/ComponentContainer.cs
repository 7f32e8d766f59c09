namespace Corvane;

/// <summary>A record whose components can be looked up by class or interface.</summary>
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

    /// <summary>Returns all components of a class or interface, in the order of the content files.</summary>
    public TComp[] GetComponents<TComp>() where TComp : class => _byType.TryGetValue(typeof(TComp), out var found) ? (TComp[])found : [];

    /// <summary>Returns the first component of a class or interface, or null if there is none.</summary>
    public TComp? GetComponent<TComp>() where TComp : class => GetComponents<TComp>().FirstOrDefault();

    public TComp? GetComponent<TComp>(FileId fileId) where TComp : class => this[fileId] as TComp;

    /// <summary>Returns the types under which a component is found: its interfaces, class and base classes that derive from <typeparamref name="T"/>.</summary>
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
