namespace Corvane;

/// <summary>A condition about the state of other promotions, as the <see cref="Requirement.target"/> of a requirement.</summary>
/// <remarks>Other types of requirements need a class for several values, such as <see cref="PromoFromStartData"/>. This type has only the condition.</remarks>
public class PromoStateRequirementData(PromoStateRequirement data)
{
    public readonly PromoStateRequirement data = data;

    public bool Check => data.Check;
}
