using System.Collections;

namespace Corvane;

// Several requirements are joined with +, for example Level(5, …) + Population(100). If the player already meets one of them, it is null, and the result
// contains only the other one. If both are null, so is the result.
//
// The result is a linked list in which each requirement knows the one that was added before it. So "a + b + c" returns c, whose next one is b, and then a.
// Enumerating it gives the requirements in the opposite order: a, b and c.
public sealed partial class Requirement : IEnumerable<Requirement>
{
    /// <summary>The requirement that was added before this one, or null if this is the first. Only the + operator sets it.</summary>
    public Requirement? next;

    /// <summary>Joins two lists. Either can be null, which is an empty list.</summary>
    /// <remarks>
    /// Nothing is copied: <paramref name="a"/> stays as it is, but <paramref name="b"/> changes, because its first requirement is linked to a. So b must be a
    /// new list. The results of factory methods and of <c>GetRequirement</c> always are. Never add one that is stored somewhere and used again.
    /// </remarks>
    public static Requirement? operator +(Requirement? a, Requirement? b)
    {
        if (a is null)
            return b;
        if (b is null)
            return a;
        b.FindFirst().next = a;
        return b;
    }

    /// <summary>Returns all requirements in the order in which they were added.</summary>
    public IEnumerator<Requirement> GetEnumerator()
    {
        var ordered = new Stack<Requirement>();
        for (var requirement = this; requirement is not null; requirement = requirement.next)
            ordered.Push(requirement);
        return ordered.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Returns the requirement of the wanted type, or null if there is none.</summary>
    /// <remarks>
    /// Looks at the requirement that was added last, and then at the others in the order in which they were added. This matters if a list contains a type
    /// twice, such as the prosperity for a lot and the one for its building.
    /// </remarks>
    public Requirement? GetRequirementByType(Type wanted)
    {
        if (type == wanted)
            return this;
        // Doesn't use the enumerator, which allocates memory: many lots in the town call this method whenever the wallet changes.
        // The loop goes back to the requirement that was added first, so the first one of the wanted type remains.
        Requirement? first = null;
        for (var requirement = next; requirement is not null; requirement = requirement.next)
            if (requirement.type == wanted)
                first = requirement;
        return first;
    }

    /// <summary>Returns the requirement that was added first.</summary>
    Requirement FindFirst()
    {
        var first = this;
        while (first.next is not null)
            first = first.next;
        return first;
    }
}
