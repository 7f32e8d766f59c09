namespace Corvane;

/// <summary>A condition that the player doesn't meet yet, such as a higher player level. Null means that all conditions are met.</summary>
/// <remarks>
/// <para>What the player must unlock, such as a building, has a method <see cref="IHasPrerequisites.GetRequirement"/>, which returns what is missing.
/// Requests usually only check whether the result is null. Screens also tell the player what is missing.</para>
/// <para>To create a requirement, call the method for its type in Requirement.Factories.cs. It returns null if the player already meets the condition.</para>
/// <para>A requirement doesn't change when the player meets it later. To check the condition again, use <see cref="IsMet"/>.</para>
/// <para>Several requirements form a list, see Requirement.List.cs.</para>
/// </remarks>
public sealed partial class Requirement
{
    public readonly Type type;

    /// <summary>The number in the condition, such as the player level for <see cref="Type.Level"/> or a record's id for <see cref="Type.Tale"/>.</summary>
    /// <remarks><see cref="RequirementRules.IsMet"/> shows what most types have here and in <see cref="target"/>.</remarks>
    public readonly int value;

    /// <summary>Further data that some types need. <see cref="Type.Level"/>, for example, has a <see cref="CompareType"/>. Otherwise null.</summary>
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

    /// <summary>Returns the opposite of <see cref="IsMet"/>. Prefer that property: its name says what the result means.</summary>
    public bool Check() => !IsMet;

    /// <summary>Allows <c>if (missing)</c> instead of <c>if (missing != null)</c>. Doesn't check whether the player has met the condition since then.</summary>
    public static implicit operator bool(Requirement? requirement) => requirement is not null;

    /// <summary>Creates a requirement, or returns null if the player already meets its condition. Most code calls the type's factory method instead.</summary>
    public static Requirement? Get(Type type, int value, object? target = null) =>
        IsRequired(type, value, target) ? new(type, value, target) : null;

    /// <summary>Returns whether the player doesn't meet a condition. Needed only by <see cref="Get"/>.</summary>
    public static bool IsRequired(Type type, int value, object? target) => !RequirementRules.IsMet(type, value, target);

    public override string ToString() => $"{type} {value}";
}
