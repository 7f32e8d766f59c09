namespace Corvane;

/// <summary>Which configuration classes are owned in stacks, and of which kind. The start-up scan fills it.</summary>
public static class ItemStackExtensions
{
    static readonly Dictionary<Type, ItemStackTypeAttribute> StackTypes = [];

    public static bool IsAnyItem(StackType type)
    {
        foreach (var mark in StackTypes.Values)
            if (mark.StackType == type)
                return true;
        return false;
    }

    public static StackType GetStackType(GameItem item) =>
        StackTypes.TryGetValue(item.GetType(), out var mark) ? mark.StackType : StackType.Nothing;

    public static ResourceType? GetResourceType(GameItem item) =>
        StackTypes.TryGetValue(item.GetType(), out var mark) ? mark.ResourceType : null;

    /// <summary>The marked class of a kind, not one of those derived from it.</summary>
    public static Type? GetStackItemType(StackType type) => StackTypes
        .Where(entry => entry.Value.StackType == type)
        .Select(entry => entry.Key)
        .FirstOrDefault(itemType => !StackTypes.TryGetValue(itemType.BaseType!, out var mark) || mark.StackType != type);

    /// <summary>The start-up scan reports every mark here.</summary>
    public static void ReflectionAttributeHandler(Type type, Attribute? attribute)
    {
        if (attribute is ItemStackTypeAttribute mark)
            StackTypes[type] = mark;
    }
}
