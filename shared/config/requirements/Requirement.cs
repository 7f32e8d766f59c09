namespace Corvane;

/// <summary>A condition that the player doesn't meet yet, such as a higher player level. Null means that all conditions are met.</summary>
/// <remarks>
/// <para>The methods in Requirement.Factories.cs create a requirement only if the player doesn't meet its condition at that time. The requirement stays the
/// same when the player meets it later, and <see cref="IsMet"/> checks the condition again.</para>
/// <para>Something can have several requirements. They form a list, see Requirement.List.cs.</para>
/// </remarks>
public sealed partial class Requirement
{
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

    /// <summary>Whether the player meets the condition now. Other requirements in the list don't matter.</summary>
    public bool IsMet => RequirementRules.IsMet(type, value, target);

    /// <summary>Returns a requirement, or null if the player already meets its condition.</summary>
    public static Requirement? Get(Type type, int value, object? target = null) =>
        IsRequired(type, value, target) ? new(type, value, target) : null;

    /// <summary>Returns whether the player doesn't meet a condition. Most code calls a factory method instead, and checks whether it returns null.</summary>
    public static bool IsRequired(Type type, int value, object? target) => !RequirementRules.IsMet(type, value, target);

    /// <summary>Returns the opposite of <see cref="IsMet"/>.</summary>
    public bool Check() => !IsMet;

    /// <summary>Whether there is a requirement, so that something isn't possible. Doesn't check whether the player has met it in the meantime.</summary>
    public static implicit operator bool(Requirement? requirement) => requirement is not null;

    public override string ToString() => $"{type} {value}";
}
