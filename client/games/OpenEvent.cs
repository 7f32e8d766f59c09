using Corvane.Events;
using Corvane.Services;

namespace Corvane.Games;

/// <summary>A link to the event of a mini-game. Opens the event's screen if possible, or a message if the event is neither announced nor running.</summary>
[DeeplinkDescription("Open event on start session", nameof(EventType.Blast), nameof(EventType.Plane))]
public sealed class OpenEvent : DeeplinkBehaviour
{
    EventType _eventType;

    public enum EventType
    {
        Blast = 0,
        Plane = 1,
        GoldDigger = 2,
    }

    protected override bool TryInit() => Enum.TryParse(deepLinkText, out _eventType);

    protected override async Task TryProcess()
    {
        if (FindEvent() is not { } running)
            await ShowUnavailablePopUp();
        else if (await running.ShowScreen() is { } screen)
            await screen;
    }

    PromoBehaviour? FindEvent() => _eventType switch
    {
        EventType.Blast => PromoSystem.ActiveGameEvents.OfType<BlastEventPromoBehaviour>().FirstOrDefault(),
        EventType.Plane => PromoSystem.ActiveGameEvents.OfType<PlaneEventPromoBehaviour>().FirstOrDefault(),
        EventType.GoldDigger => PromoSystem.ActiveGameEvents.OfType<GoldDiggerEventBehavior>().FirstOrDefault(),
        _ => null,
    };
}
