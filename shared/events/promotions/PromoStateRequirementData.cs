namespace Corvane;

/// <summary>A condition about the state of other promotions, as the <see cref="Requirement.target"/> of a requirement.</summary>
/// <remarks>This class contains only the condition. Types that need several values have classes such as <see cref="PromoFromStartData"/>.</remarks>
public class PromoStateRequirementData(PromoStateRequirement data)
{
    public readonly PromoStateRequirement data = data;

    public bool Check => data.Check;
}
