namespace Corvane.Events;

/// <summary>A service that works in the background while a season is running.</summary>
public abstract class SeasonPassBaseController
{
    /// <summary>Called when a season starts, and when the farm is loaded during a season.</summary>
    public abstract void Start();

    /// <summary>Called when the season ends, and when the farm is unloaded. The service may not be running then.</summary>
    public abstract void Finish();
}
