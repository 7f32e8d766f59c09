namespace Corvane;

/// <summary>The data of a <see cref="Requirement"/> that other promotions are in a certain state, for example that a sale has ended.</summary>
/// <remarks>
/// Events and offers contain this condition in their records, as a <see cref="PromoStateRequirement"/>. To check it, <see cref="Requirement.PromoState"/> wraps
/// it in this class, which <see cref="PromoRequirementRules"/> expects as the <see cref="Requirement.target"/>.
/// </remarks>
public class PromoStateRequirementData(PromoStateRequirement data)
{
    /// <summary>The condition from the record: the promotions, and the state in which they must be.</summary>
    public readonly PromoStateRequirement data = data;

    /// <summary>Whether the condition is met now.</summary>
    public bool Check => data.Check;
}
