using System.Collections.Concurrent;
using System.Reflection;

namespace Corvane;

/// <summary>Marks a configuration class that declares its requirements in fields with a <see cref="PrerequisiteAttribute"/>.</summary>
public interface IPrerequisites;

/// <summary>Declares that the number in the field is a requirement of the given type. Only for types that need no other data.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PrerequisiteAttribute(Requirement.Type type) : Attribute
{
    public Requirement.Type type { get; } = type;
}

public static class PrerequisitesExt
{
    static readonly ConcurrentDictionary<Type, (FieldInfo Field, Requirement.Type Type)[]> Marked = new();

    /// <summary>Returns the unmet requirements of all fields with a <see cref="PrerequisiteAttribute"/>, or null if all are met.</summary>
    public static Requirement? GetRequirement(this IPrerequisites prerequisites)
    {
        Requirement? missing = null;
        foreach (var (field, type) in Marked.GetOrAdd(prerequisites.GetType(), FindMarked))
            missing += Requirement.Get(type, (int)field.GetValue(prerequisites)!);
        return missing;
    }

    static (FieldInfo, Requirement.Type)[] FindMarked(Type type) =>
        [.. from field in type.GetFields()
            let mark = field.GetCustomAttribute<PrerequisiteAttribute>()
            where mark is not null
            select (field, mark.type)];
}
