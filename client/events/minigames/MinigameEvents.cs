using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>What only a game knows about its events.</summary>
/// <param name="CreateBehaviour">Follows an event on the player's side.</param>
/// <param name="ShowMainScreen">Opens the game's own main screen. Null: it has the common one.</param>
public sealed record MinigameEvent(Func<EventData, PromoBehaviour> CreateBehaviour, Func<MinigamesMainScreen.Data, Task<MinigamesMainScreen>>? ShowMainScreen = null);

/// <summary>The games that events are about. Each registers under the class of its events; those of a game that isn't here never begin.</summary>
public static class MinigameEvents
{
    static readonly Dictionary<Type, MinigameEvent> Games = [];

    /// <summary>Once in a process, before the first start of the game.</summary>
    public static void Register<T>(MinigameEvent game) where T : EventData => Games[typeof(T)] = game;

    public static MinigameEvent? Find(EventData data) => Games.GetValueOrDefault(data.GetType());
}
