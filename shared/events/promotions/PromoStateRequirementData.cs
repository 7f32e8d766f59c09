namespace Corvane;

/// <summary>The data of a requirement of the type <see cref="Requirement.Type.PromoState"/>.</summary>
public class PromoStateRequirementData
{
    public PromoStateRequirement data = null!;

    public bool Check => data.Check;
}
