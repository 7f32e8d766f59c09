/*
 * Turns a missing requirement into a short text by its type, with the value filled in for level,
 * population and prosperity; other types give a text without a number.
 */
namespace Corvane.Gui;

/// <summary>What the player still lacks, in a few words.</summary>
public static class RequirementText
{
    static readonly Lkey<int> People = "[value] people";
    static readonly Lkey<int> Prosperity = "Prosperity [value]";
    static readonly Lkey Later = "Later";

    public static LString Describe(Requirement missing) => missing.type switch
    {
        Requirement.Type.Level => GlobalKeys.LevelNumber[missing.value],
        Requirement.Type.Population => People[missing.value],
        Requirement.Type.Prosperity => Prosperity[missing.value],
        _ => Later,
    };
}
