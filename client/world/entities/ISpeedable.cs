namespace Corvane.World;

/// <summary>A wait that the player can end for cash.</summary>
public interface ISpeedable
{
    int GetSpeedupCost();

    /// <returns>False when the player can't pay.</returns>
    Task<bool> DoSpeedup();
}
