namespace Corvane;

/// <summary>A module with things that the player could buy, build or unlock next. <see cref="DeficitCalculator"/> adds up their prices.</summary>
public interface IDeficitSource : IDeficitSourceCore
{
    /// <summary>Adds the prices of the player's next purchases to <paramref name="deficit"/>, which contains one sum for each kind of purchase.</summary>
    void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit);
}
