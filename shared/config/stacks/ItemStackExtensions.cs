using System.Reflection;

namespace Corvane;

/// <summary>Finds the stack type and the resource type of a record by its class.</summary>
public static class ItemStackExtensions
{
    static readonly Dictionary<Type, ItemStackTypeAttribute> StackTypes = (
        from type in typeof(GameItem).Assembly.GetTypes()
        let mark = type.GetCustomAttribute<ItemStackTypeAttribute>()
        where mark is not null
        select (type, mark)).ToDictionary(entry => entry.type, entry => entry.mark);

    static readonly HashSet<StackType> ItemKinds = [.. StackTypes.Values.Select(mark => mark.StackType)];

    /// <summary>Whether stacks of this type contain records that players can own.</summary>
    public static bool IsAnyItem(StackType type) => ItemKinds.Contains(type);

    public static StackType GetStackType(GameItem item) =>
        StackTypes.TryGetValue(item.GetType(), out var mark) ? mark.StackType : StackType.Nothing;

    public static ResourceType? GetResourceType(GameItem item) =>
        StackTypes.TryGetValue(item.GetType(), out var mark) ? mark.ResourceType : null;

    /// <summary>Registers the stack type of each class marked with <see cref="ItemStackTypeAttribute"/>. Called by the start-up scan.</summary>
    public static void ReflectionAttributeHandler(Type type, Attribute? attribute)
    {
        if (attribute is not ItemStackTypeAttribute mark)
            return;
        StackTypes[type] = mark;
        ItemKinds.Add(mark.StackType);
    }
}
