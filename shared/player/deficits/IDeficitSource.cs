namespace Corvane;

/// <summary>A module that knows the prices of the player's next purchases.</summary>
public interface IDeficitSource : IDeficitSourceCore
{
    /// <summary>Adds the prices of the player's next purchases to <paramref name="deficit"/>, which contains one sum for each kind of purchase.</summary>
    void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit);
}
