namespace Corvane.Modules;

/// <summary>What developers and testers changed about the rules for this profile.</summary>
/// <remarks>Its requests bend the rules, and most of them mark the player for good.</remarks>
[DevelopersOnly]
public sealed partial class Cheat : Module<Cheat>
{
    /// <summary>Milliseconds that replies are held back.</summary>
    public int debugDelay { get; internal set; }

    /// <summary>Population that was added by hand; the city counts it along with its buildings.</summary>
    public int population { get; internal set; }

    public int prosperity { get; internal set; }

    /// <summary>The player's results say nothing about the game any more.</summary>
    public static void MarkCheater() => Status.Instance.cheater = true;

    /// <summary>The running progress of an event that isn't over yet.</summary>
    static T GetTimedEventProgress<T>(Promotions promotions, EventData? data) where T : class
    {
        var progress = promotions.GetTimedEventProgress<T>(data);
        if (progress is ITimedPromoProgress { EndTime.Passed: true })
            RequestBase.Fail($"Event {data} has already done");
        return progress;
    }
}
