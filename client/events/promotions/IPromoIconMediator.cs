namespace Corvane.Events;

/// <summary>Stands on the main screen for something that is on only for a while.</summary>
public interface IPromoIconMediator
{
    /// <returns>Ends when the player is done with it.</returns>
    Task Click();
}
