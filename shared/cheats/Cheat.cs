namespace Corvane.Modules;

/// <summary>The requests with which developers and testers change a profile, and the settings that these requests have changed.</summary>
/// <remarks>Most of these requests mark the player as a cheater permanently.</remarks>
[DevelopersOnly]
public sealed partial class Cheat : Module<Cheat>
{
    /// <summary>The delay of the server's responses, in milliseconds.</summary>
    public int debugDelay { get; internal set; }

    /// <summary>The population that cheats have added. The town's total population includes it.</summary>
    public int population { get; internal set; }

    public int prosperity { get; internal set; }

    /// <summary>Marks the player as a cheater permanently, because cheats make the player's results meaningless.</summary>
    public static void MarkCheater() => Status.Instance.cheater = true;

    /// <summary>Returns the player's progress in a timed event. The request fails if the event is over.</summary>
    static T GetTimedEventProgress<T>(Promotions promotions, EventData? data) where T : class
    {
        var progress = promotions.GetTimedEventProgress<T>(data);
        if (progress is ITimedPromoProgress { EndTime.Passed: true })
            RequestBase.Fail($"Event {data} has already done");
        return progress;
    }
}
