namespace Corvane;

/// <summary>The <see cref="Requirement.target"/> of requirements of the type <see cref="Requirement.Type.PromoState"/>.</summary>
/// <remarks>It contains nothing but the condition from the content files.</remarks>
public class PromoStateRequirementData
{
    /// <summary>The promotions to check, and the state that they must have. Set by <see cref="Requirement.PromoState"/>.</summary>
    public PromoStateRequirement data = null!;

    public bool Check => data.Check;
}
