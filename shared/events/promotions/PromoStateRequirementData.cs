namespace Corvane;

/// <summary>A condition about the state of other promotions, as the <see cref="Requirement.target"/> of a requirement.</summary>
/// <remarks>This class only wraps the condition. Other targets, such as <see cref="PromoFromStartData"/>, contain their values themselves.</remarks>
public class PromoStateRequirementData(PromoStateRequirement data)
{
    public readonly PromoStateRequirement data = data;

    public bool Check => data.Check;
}
