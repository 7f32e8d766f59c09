namespace Corvane.Modules;

// What the promotions tell the other modules.
public sealed partial class Promotions
{
    /// <summary>A game of an event was played to its end.</summary>
    public readonly record struct MinigameCompleted(int score, bool finishedOnFirstTry, bool raceIsWon) : IServerEvent;
}
