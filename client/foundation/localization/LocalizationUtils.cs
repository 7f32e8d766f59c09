namespace Corvane;

/// <summary>Texts for what the player still lacks.</summary>
public static class LocalizationUtils
{
    /// <summary>"Level 12".</summary>
    public static LString? ToLString(this Requirement? requirement) => Describe(requirement, other => GlobalKeys.RequirementTypes[other.type]![other.value]);

    /// <summary>Only the number, for beside a picture: "12".</summary>
    public static LString? ToLStringShort(this Requirement? requirement) => Describe(requirement, other => other.value);

    static LString? Describe(Requirement? requirement, Func<Requirement, LString> describe) => requirement switch
    {
        null => null,
        { target: LString text } => text,
        { type: Requirement.Type.Timestamp } => new LTimeLeft(new(requirement.value)),
        _ => describe(requirement),
    };
}
