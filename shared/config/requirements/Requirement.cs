using System.Collections;

namespace Corvane;

/// <summary>A condition that the player doesn't meet yet, such as a higher player level. Null means that all conditions are met.</summary>
/// <remarks>
/// Several unmet conditions form a linked list, which begins with the one that was added last. The list stays the same when the player meets a condition;
/// <see cref="IsMet"/> tests a single one again. The file Factories contains the methods that create requirements.
/// </remarks>
public sealed partial class Requirement : IEnumerable<Requirement>
{
    /// <summary>The next element of the linked list: the requirement that was added before this one. Null if this is the first.</summary>
    /// <remarks>Only the + operator sets it.</remarks>
    public Requirement? next;

    public readonly Type type;

    /// <summary>A level, an amount, a record's id, a time or a duration in seconds. The type's factory method shows which.</summary>
    public readonly int value;

    /// <summary>Further data that some types need, such as a <see cref="CompareType"/> or a record.</summary>
    public readonly object? target;

    public Requirement(Type type, int value, object? target = null)
    {
        this.type = type;
        this.value = value;
        this.target = target;
    }

    public static Requirement? None => null;

    /// <summary>Whether the player now meets this requirement. Ignores those that are linked to it.</summary>
    public bool IsMet => !Check();

    /// <summary>Returns a requirement, or null if its condition is already met.</summary>
    public static Requirement? Get(Type type, int value, object? target = null) =>
        IsRequired(type, value, target) ? new(type, value, target) : null;

    /// <summary>Whether the player doesn't meet the condition that the parameters describe.</summary>
    public static bool IsRequired(Type type, int value, object? target) => !RequirementRules.IsMet(type, value, target);

    /// <summary>Whether this requirement is still unmet: the opposite of <see cref="IsMet"/>.</summary>
    public bool Check() => IsRequired(type, value, target);

    /// <summary>Whether there is an unmet requirement.</summary>
    public static implicit operator bool(Requirement? requirement) => requirement is not null;

    /// <summary>Joins two lists. When the result is enumerated, <paramref name="a"/> comes before <paramref name="b"/>.</summary>
    /// <remarks>
    /// Copies nothing, but links <paramref name="a"/> to the end of <paramref name="b"/>. So <paramref name="b"/> must be new, not a list that is stored
    /// somewhere. <paramref name="a"/> stays as it is.
    /// </remarks>
    public static Requirement? operator +(Requirement? a, Requirement? b)
    {
        if (a is null)
            return b;
        if (b is null)
            return a;
        var last = b;
        while (last.next is not null)
            last = last.next;
        last.next = a;
        return b;
    }

    /// <summary>Returns this requirement and those that are linked to it, in the order in which they were added.</summary>
    public IEnumerator<Requirement> GetEnumerator()
    {
        var chain = new Stack<Requirement>();
        for (var requirement = this; requirement is not null; requirement = requirement.next)
            chain.Push(requirement);
        return chain.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Returns the requirement of the wanted type, or null if there is none.</summary>
    /// <remarks>If the list contains several, returns this one or, if this one has another type, the one that was added first.</remarks>
    public Requirement? GetRequirementByType(Type wanted) =>
        type == wanted ? this : this.FirstOrDefault(requirement => requirement.type == wanted);

    public override string ToString() => $"{type} {value}";
}
