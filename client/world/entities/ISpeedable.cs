namespace Corvane.World;

/// <summary>A waiting time that the player can end immediately for diamonds.</summary>
public interface ISpeedable
{
    int GetSpeedupCost();

    /// <returns>False if the player can't pay.</returns>
    Task<bool> DoSpeedup();
}
