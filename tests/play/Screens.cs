using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Finds what tests examine or click on the game's screens. This code runs in the game's process, not in the test's.</summary>
static class Screens
{
    /// <summary>The open screen, or null while one is opening, closing or locked.</summary>
    public static UIScreen? Top => ScreenController.Instance is { IsBusy: false } screens ? screens.Peek() : null;

    /// <summary>Whether the open screen accepts clicks already. At first it ignores them, because the player can't have seen it yet.</summary>
    public static bool TakesClicks => Top is { } screen && App.Pointers.TakesClicks(screen.Object);

    /// <summary>Whether a scenario is playing between black bars.</summary>
    public static bool IsScenarioRunning => MainScreen.Instance!.InState(MainScreen.StateType.Letterbox);

    /// <summary>Whether a scenario is playing between black bars and already accepts clicks and keys.</summary>
    public static bool IsScenarioReady => IsScenarioRunning && !ScreenController.Instance.Locked;

    /// <summary>Whether only the main screen is open, and no rewards are flying to its counters. A tutorial may still be running.</summary>
    public static bool IsIdle => Top is MainScreen && !IsScenarioRunning && !DropSystem.Active && !LoadingScreen.Instance.Object.Active;

    /// <summary>The first enabled button of the open screen.</summary>
    public static Component? MainButton => Parts<BlockButton>().FirstOrDefault(button => button.Interactable);

    /// <summary>The cross that closes the open screen, or null if there is none.</summary>
    public static Component? CloseButton => Parts<RoundButton>().FirstOrDefault(button => button.IsCross);

    /// <summary>The first order on the board for which the player has all items.</summary>
    public static Component? ReadyOrder =>
        Parts<OrderItemView>()
            .ElementAtOrDefault(Array.FindIndex(Orderboard.InstanceReadonly.orders, order => order is { IsCooldown: false, CanComplete: true }));

    /// <summary>The button that completes an order. Null while it is disabled, because the scooter is still on its way.</summary>
    public static Component? DeliverButton => Top is OrderBoardScreen { CollectButton: { Interactable: true } button } ? button : null;

    /// <summary>The button that confirms a purchase for real money. It is the green one in the store's message box.</summary>
    public static Component? PayButton => App.Scenes.Persistent.All<BlockButton>().ToArray().FirstOrDefault(button => button.Tone == Tone.Leaf);

    /// <summary>The position that the tutorial asks the player to click, or the path of a drag. Empty if it asks for nothing at the moment.</summary>
    public static IEnumerable<Vector2> TutorialPath => TutorialBehaviour.Instance switch
    {
        // The player can click anywhere. There is no button at this position.
        { WaitsForAnyTap: true } => [App.Window.Size * new Vector2(.2f, .4f)],
        { Hands: [var hand, ..] } => hand.ScreenPath,
        { Arrows: [{ Target: { } target }, ..] } =>
            [target.HasRect ? target.Rect.ScreenAt(.5f, .5f) : WorldController.Instance!.WorldToScreenPos(target.WorldPosition)],
        // These screens open during tutorials. Their last button accepts or collects something.
        _ when Top is GDPRScreen or LevelUpScreen or AwardsScreen => [Parts<BlockButton>().Last().Rect.ScreenAt(.5f, .5f)],
        _ => [],
    };

    /// <summary>Returns the first component of this type on the open screen, or null.</summary>
    public static T? Part<T>() where T : Component => Parts<T>().FirstOrDefault();

    /// <summary>Returns all components of this type on the open screen.</summary>
    public static IEnumerable<T> Parts<T>() where T : Component => Top is { } screen ? [.. screen.Object.AllBelow<T>()] : [];

    /// <summary>Skips the season's tutorial, and closes the screens with news that open automatically after the start of the game.</summary>
    /// <returns>True if no more screens will open automatically, or if the screen of a chest is open, which the test itself must close.</returns>
    public static bool TryCloseNews()
    {
        if (HasSeasonTutorial)
            TutorialSystem.Skip(TutorialId.SeasonPassIntroTutorial);
        if (Top is SeasonPassStartEventScreen or ArticlesScreen)
            Top.Close();
        return Top is ChestScreen || IsIdle && !AutoScreenSystem.InProgress && !HasSeasonTutorial;
    }

    static bool HasSeasonTutorial => SeasonPass.InstanceReadonly.IsActive && !SeasonPassIntroTutorial.Completed;
}
