using System.Reflection;

namespace Corvane;

/// <summary>Finds the members of a type that are stored, in their stored order.</summary>
static class StoredMembers
{
    const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Returns all properties, then all fields. The type's own members come before those of its base classes.</summary>
    /// <remarks>
    /// Members of the same class are in the order of the code. Reflection lists them in an order that depends on
    /// earlier calls.
    /// </remarks>
    public static IEnumerable<MemberInfo> Of(Type type)
    {
        var properties = InCodeOrder(type, type.GetProperties(Instance)).Select(AsDeclared).Where(IsStored);
        var fields = InCodeOrder(type, type.GetFields(Instance)).Where(IsStored);
        return properties.Concat<MemberInfo>(fields);
    }

    public static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    /// <summary>Returns the property as its own class declares it, because derived classes don't see a private setter.</summary>
    static PropertyInfo AsDeclared(PropertyInfo property) =>
        property.DeclaringType == property.ReflectedType || property.GetIndexParameters().Length > 0
            ? property
            : property.DeclaringType!.GetProperty(property.Name, Instance | BindingFlags.DeclaredOnly)!;

    static IOrderedEnumerable<T> InCodeOrder<T>(Type type, T[] members) where T : MemberInfo =>
        members.OrderBy(member => Distance(type, member.DeclaringType!)).ThenBy(member => member.MetadataToken);

    static int Distance(Type type, Type ancestor)
    {
        int steps = 0;
        for (var at = type; at != ancestor && at != null; at = at.BaseType)
            steps++;
        return steps;
    }

    static bool IsStored(FieldInfo field) => ShouldSerialize(field, !field.IsPrivate && !field.IsFamily);

    static bool IsStored(PropertyInfo property)
    {
        if (!property.CanRead || property.GetIndexParameters().Length > 0)
            return false;
        var setter = property.GetSetMethod(nonPublic: true);
        return ShouldSerialize(property, setter is { IsPrivate: false, IsFamily: false });
    }

    static bool ShouldSerialize(MemberInfo member, bool isOpen) =>
        !member.IsDefined(typeof(NonSerializedAttribute)) && (isOpen || member.IsDefined(typeof(SerializedAttribute)));
}
