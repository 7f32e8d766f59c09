using System.Collections.Concurrent;
using System.Reflection;

namespace Corvane;

/// <summary>Marks configuration whose needs stand in fields of their own.</summary>
public interface IPrerequisites;

/// <summary>The number in the field is a need of that kind. Only kinds that need nothing but a number will do.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PrerequisiteAttribute(Requirement.Type type) : Attribute
{
    public Requirement.Type type { get; } = type;
}

public static class PrerequisitesExt
{
    static readonly ConcurrentDictionary<Type, (FieldInfo Field, Requirement.Type Type)[]> Marked = new();

    /// <summary>What is missing of the marked fields, in their order.</summary>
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
