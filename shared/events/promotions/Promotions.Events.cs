namespace Corvane.Modules;

// Server events that this module raises.
public sealed partial class Promotions
{
    /// <summary>Raised when the player has finished a game of an event, whether it was won or lost.</summary>
    public readonly record struct MinigameCompleted(int score, bool finishedOnFirstTry, bool raceIsWon) : IServerEvent;
}
