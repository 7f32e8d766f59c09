using System.Collections;

namespace Corvane;

// Each requirement is also a linked list: it knows the one that was added before it. "a + b + c" returns c, which leads to b and then to a, but enumerating
// the result gives a, b and c.
public sealed partial class Requirement : IEnumerable<Requirement>
{
    /// <summary>The requirement that was added before this one, or null if this is the first. Only the + operator sets it.</summary>
    public Requirement? next;

    /// <summary>Joins two lists. Either can be null, which is an empty list.</summary>
    /// <remarks>
    /// Links the first requirement of <paramref name="b"/> to <paramref name="a"/>, without copying anything. So <paramref name="b"/> must be new, not a list
    /// that is stored somewhere. <paramref name="a"/> stays as it is.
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
    /// <remarks>Looks at the requirement that was added last, and then at the others in the order in which they were added.</remarks>
    public Requirement? GetRequirementByType(Type wanted)
    {
        if (type == wanted)
            return this;
        // Doesn't use the enumerator, which allocates memory: many lots in the town call this method whenever the wallet changes.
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
