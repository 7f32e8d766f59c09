using Corvane.Events;
using Corvane.Services;

namespace Corvane.Games;

/// <summary>A link to the event of a mini-game. Opens the event's screen if possible, or a message if the event is neither announced nor running.</summary>
/// <remarks>The developers' console offers only the links that the attribute lists. Links to the other events work, too.</remarks>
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
        if (FindEvent() is not { } promo)
        {
            await ShowUnavailablePopUp();
            return;
        }
        var screen = await promo.ShowScreen();
        if (screen != null)
            await screen; // Completes when the player has closed it.
    }

    PromoBehaviour? FindEvent() => PromoSystem.ActiveGameEvents.FirstOrDefault(promo => _eventType switch
    {
        EventType.Blast => promo is BlastEventPromoBehaviour,
        EventType.Plane => promo is PlaneEventPromoBehaviour,
        EventType.GoldDigger => promo is GoldDiggerEventBehavior,
        _ => false, // The link can contain any number.
    });
}
