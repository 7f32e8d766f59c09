using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.World;
using Event = Corvane.Story.TutorialStep.Event;
using Result = Corvane.Story.TutorialStep.Result;

namespace Corvane.Story;

/// <summary>The steps that most tutorials consist of, to await one after another: <c>await TutorialSteps.AnyTap().ShowText(Hello, ted)</c>.</summary>
/// <remarks>During a step, the player can do only what it allows. Other parts contain the steps with characters in the world, and those in the shop.</remarks>
public static partial class TutorialSteps
{
    /// <summary>Does nothing. Used for tutorials that are only marked as completed.</summary>
    public static Task Empty() => Task.CompletedTask;

    /// <summary>Waits until the player clicks anywhere.</summary>
    /// <inheritdoc cref="ITutorialStep.FinishOnAnyTap"/>
    public static ITutorialStep AnyTap(bool allow = false) => TutorialStep.Start().FinishOnAnyTap(allow);

    /// <summary>Waits until a condition is true. It is checked immediately and then in every frame.</summary>
    public static ITutorialStep Condition(Func<bool> condition) => TutorialStep.Start().AddFinishCondition(condition);

    /// <summary>Waits until a condition is true, but not longer than the given game time.</summary>
    public static ITutorialStep Condition(Func<bool> condition, Duration duration)
    {
        var end = Timestamp.Now + duration;
        return Condition(() => condition() || end.Passed);
    }

    /// <summary>Waits until all requests have been sent to the server. Responses may still be missing: HasIncomplete counts only unsent requests.</summary>
    public static ITutorialStep WaitForAllServerRequests() => Condition(() => Connection.Current is not { HasIncomplete: true });

    /// <summary>Waits until the player clicks an object on a screen. Nothing else can be clicked.</summary>
    /// <inheritdoc cref="ITutorialStep.AllowUIObject"/>
    public static ITutorialStep ForceClickUI(SceneObject target, bool addArrow = true, Pivot? pivot = null, bool animate = true) => TutorialStep.Start()
        .AllowUIObject(target, addArrow, pivot, animate)
        .KeepInReach(target.GetAbove<UIScreen>())
        .FilterUIEvents((what, _) => AllowUntilClick(what));

    /// <summary>Waits until the player clicks an object that passes the test. The caller must also use <see cref="ITutorialStep.AllowUIObject"/>.</summary>
    public static ITutorialStep FilterUIClick(Predicate<SceneObject> predicate) => TutorialStep.Start()
        .FilterUIEvents((what, e) => e.Pressed is { } pressed && predicate(pressed) ? AllowUntilClick(what) : Result.Deny);

    /// <summary>A filter for pointer events that allows dragging, but no clicks.</summary>
    public static Result OnlyDrags(Event what, PointerEvent _) => (what & Event.UIAllDrags) != 0 ? Result.Allow : Result.Deny;

    /// <summary>Lets the player tap only certain objects in the world.</summary>
    /// <param name="finish">Whether the tap ends the step. Otherwise, the caller adds a condition that ends it.</param>
    public static ITutorialStep ForceTapWorld(Predicate<IDefaultTapHandler> predicate, bool finish = true) =>
        TutorialStep.Start().FilterWorldEvents((what, target) =>
            what == Event.WorldObjectLongTap || !predicate(target) ? Result.Deny
            : what == Event.WorldObjectTap && finish ? Result.AllowAndFinish : Result.Allow);

    /// <summary>Lets the player tap only one entity, or a sign above it.</summary>
    /// <inheritdoc cref="ForceTapWorld(Predicate{IDefaultTapHandler}, bool)"/>
    public static ITutorialStep ForceTapWorld(EntityBehaviour target, bool finish = true, Pivot? pivot = null, bool addArrow = true) =>
        ForceTapWorld([target], finish, pivot, addArrow);

    /// <summary>Lets the player tap only these entities, or the signs above them. The arrow points at the first one.</summary>
    /// <inheritdoc cref="ForceTapWorld(Predicate{IDefaultTapHandler}, bool)"/>
    public static ITutorialStep ForceTapWorld(IReadOnlyList<EntityBehaviour> targets, bool finish = true, Pivot? pivot = null, bool addArrow = true)
    {
        var step = ForceTapWorld(targets.Contains, finish).FilterUIEvents((what, e) =>
            finish && e.Pressed is { } sign && targets.Any(target => target.ui.Contains(sign)) ? AllowUntilClick(what) : Result.Allow);
        for (int i = 0; i < targets.Count; i++)
            step.AllowUIObject(targets[i], addArrow && i == 0, pivot);
        // Don't close other screens if finish is false: the step may wait for a screen that the tap opens.
        return finish ? step.KeepInReach(MainScreen.Instance) : step;
    }

    /// <summary>Lets the player use the whole UI until this screen begins to close. Objects in the world still ignore taps.</summary>
    public static ITutorialStep AllowScreen(UIScreen screen) =>
        TutorialStep.Start().UnlockScreen().AddFinishCondition(() => !ScreenController.Instance.HasInStack(screen));

    /// <summary>Lets the player use the whole UI until the top screen closes. Aborts the tutorial if the top screen isn't a <typeparamref name="T"/>.</summary>
    public static ITutorialStep AllowScreen<T>() where T : UIScreen => ScreenController.Instance.GetTopScreen<T>() is { } screen
        ? AllowScreen(screen)
        : throw new AbortTutorialException($"Top screen is not {typeof(T).Name}");

    /// <summary>Lets the player use a screen that is being opened, and waits until it closes.</summary>
    public static async Task AllowInTutorial<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen => await AllowScreen(await opening);

    /// <summary>Closes a screen. If others are open above it, such as an offer of missing items, waits until the player has closed them.</summary>
    public static async Task Close(UIScreen screen)
    {
        while (ScreenController.Instance is var screens && screens.HasInStack(screen) && screens.Peek() is { } top)
        {
            if (top == screen)
            {
                screen.Close();
                // Don't wait for this screen to close: another one may open above it at the same moment, and the player has to close that first.
                await Wait.Until(() => screens.Peek() != screen);
            }
            else
                await AllowScreen(top);
        }
        await screen;
    }

    /// <summary>Returns the close button of a screen, or null if the screen has none.</summary>
    public static SceneObject? GetCross(UIScreen screen) => Array.Find(screen.Object.AllBelow<RoundButton>().ToArray(), button => button.IsCross)?.Object;

    static Result AllowUntilClick(Event what) => what == Event.UIPointerClick ? Result.AllowAndFinish : Result.Allow;
}
