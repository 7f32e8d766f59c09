namespace Corvane;

/// <summary>A module that knows of next steps to pay for.</summary>
public interface IDeficitSource : IDeficitSourceCore
{
    /// <summary>Adds what the next steps cost to the sums of their kinds.</summary>
    void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit);
}
