using Corvane.Events;

namespace Corvane.Tutorials;

/// <summary>What people say about the events of games. They have nothing to say yet.</summary>
public static class MiniGameTutorial
{
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) => Task.CompletedTask;

    /// <summary>An award is reached.</summary>
    public static Task StartStageAward(TLEEventPromoBehaviour? promo) => Task.CompletedTask;

    /// <summary>The first points lead to a ranking.</summary>
    public static Task StartLeaderboard(TLEEventPromoBehaviour? promo) => Task.CompletedTask;
}
