namespace Corvane.World;

/// <summary>A waiting time that the player can end immediately by paying diamonds.</summary>
public interface ISpeedable
{
    int GetSpeedupCost();

    /// <summary>Pays the diamonds and ends the waiting time.</summary>
    /// <returns>False if the player can't or doesn't want to pay.</returns>
    Task<bool> DoSpeedup();
}
