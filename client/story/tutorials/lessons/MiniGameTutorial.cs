using Corvane.Events;

namespace Corvane.Tutorials;

/// <summary>What people say about the events of games. They have nothing to say yet.</summary>
public static class MiniGameTutorial
{
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) => Task.CompletedTask;
}
