namespace Corvane.Modules;

// What a season tells the other modules.
public sealed partial class SeasonPass
{
    /// <summary>A season ends, and its perks will go.</summary>
    public readonly record struct SeasonFinishedEvent : IServerEvent;
}
