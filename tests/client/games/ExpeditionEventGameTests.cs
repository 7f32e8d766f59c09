namespace Corvane.Client.Tests;

/// <summary>The base class of tests of the event with an expedition.</summary>
public abstract class ExpeditionEventGameTests() : GameTests(new(events: true, frameTime: .1f))
{
    private protected static ExpeditionEventData Event => GameData.All<ExpeditionEventData>().Single();

    /// <summary>The running event. It is already known to the game when it is announced, a day before it begins.</summary>
    private protected static ExpeditionEventPromoBehaviour? Running => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().SingleOrDefault();

    /// <summary>The running expedition, or null.</summary>
    private protected static ActiveExpedition? Expedition => ExpeditionSystem.GetActiveExpedition(Event.expedition);

    /// <summary>Restarts the game one hour after the event has begun.</summary>
    private protected void GoToEvent() => RestartAt(Event.NearestSchedule.startTime + Duration.Hours(1));

    /// <summary>Restarts the game at a certain time, for a player whose level is high enough for the event.</summary>
    private protected void RestartAt(Timestamp time) => Game.RestartLater(time - Timestamp.Now, wallet => wallet.level = Event.level);
}
