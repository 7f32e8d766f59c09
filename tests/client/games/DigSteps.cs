using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Starts the sample dig, an event that exists only for tests and the gallery. <see cref="RaceSteps.Start"/> adds it to the game.</summary>
static class DigSteps
{
    /// <summary>Disables all other events, and waits until the dig runs.</summary>
    public static GoldDiggerEventBehavior StartDig(this TestApp app)
    {
        // The sample dig is the only one with embedded runs, which start for each player individually, at any time.
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is GoldDiggerEventData { embedEvent: true };
        PromoSystem.Init();
        app.Until(() => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Any());
        return PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
    }
}
