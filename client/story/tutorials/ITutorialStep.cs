using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Configures a step of a tutorial in one chain of calls: what it shows, what the player can do, and when it ends. Await the result.</summary>
public interface ITutorialStep : IAwaitable
{
    /// <summary>Ends the step when the condition is true. With several conditions, one is enough. They are checked at once and then in every frame.</summary>
    ITutorialStep AddFinishCondition(Func<bool> condition);

    /// <summary>Lets the player use an object on a screen, and highlights it.</summary>
    /// <param name="target">The object. Its descendants can be used, too.</param>
    /// <param name="pivot">The point of the object at which the arrow points.</param>
    /// <param name="animate">Whether the object pulses together with the arrow.</param>
    ITutorialStep AllowUIObject(SceneObject? target, bool addArrow = true, Pivot? pivot = null, bool animate = true);

    /// <summary>Closes everything that covers this screen during the step.</summary>
    /// <remarks>The player may have opened another screen just before the step. It would cover the step's target, and nothing could be clicked.</remarks>
    ITutorialStep KeepInReach(UIScreen? screen);

    /// <summary>Adds a filter that decides about pointer events on allowed objects. With several filters, an event is allowed if one allows it.</summary>
    ITutorialStep FilterUIEvents(TutorialStep.Filter<TutorialStep.Event, PointerEvent> filter);

    /// <summary>Calls a method when the player clicks an allowed object, before the filters decide about the click.</summary>
    ITutorialStep OnClick(Action<PointerEvent> clicked);

    /// <summary>Lets the player use the whole UI.</summary>
    ITutorialStep UnlockScreen();

    /// <summary>Lets the player move the camera, and stops darkening the screen.</summary>
    ITutorialStep UnlockDrag();

    /// <summary>Lets the player scroll a list even if the step allows only some of its items.</summary>
    ITutorialStep UnlockListScroll();

    /// <summary>Adds a filter that allows or blocks taps in the world. It is called for each object that would be tapped.</summary>
    ITutorialStep FilterWorldEvents(TutorialStep.Filter<TutorialStep.Event, IDefaultTapHandler> filter);

    /// <summary>Adds a filter that decides on which objects in the world the player can use tools, such as a sickle. Clicks have their own filters.</summary>
    ITutorialStep AllowWorldRaycast(TutorialStep.Filter<object> filter);

    /// <summary>Lets the player use tools, such as a sickle, on objects of this type. Without a filter, on all of them.</summary>
    ITutorialStep AllowWorldRaycast<T>(TutorialStep.Filter<T>? filter = null) where T : class;

    /// <summary>Highlights an object that the player should look at. It doesn't react to clicks.</summary>
    ITutorialStep Highlight(SceneObject? target);

    ITutorialStep AddArrow(SceneObject? target, Pivot? pivot = null, bool animate = true);

    ITutorialStep AddPulsation(SceneObject? target);

    /// <summary>Shows a hand that moves over the targets, from the first to the last, again and again.</summary>
    /// <param name="icon">The picture that the hand carries, or null.</param>
    /// <param name="hideOnAction">Whether the hand and its path disappear while the player is pressing something. Otherwise, the path stays.</param>
    ITutorialStep AddHand(IEnumerable<SceneObject> targets, Sprite? icon = null, bool hideOnAction = true);

    /// <inheritdoc cref="AddHand(IEnumerable{SceneObject}, Sprite, bool)"/>
    /// <param name="positions">Positions on the screen, in pixels. With <paramref name="sceneSpace"/>, positions in the world.</param>
    ITutorialStep AddHand(IEnumerable<Vector3> positions, bool sceneSpace = false, Sprite? icon = null, bool hideOnAction = true);

    /// <summary>Shows what a character says.</summary>
    /// <param name="text">The text. With null, nothing is shown.</param>
    /// <param name="pivot">The preferred side of the screen for the character. The type QuestScenario ignores it.</param>
    /// <param name="wpart">The width of the text, relative to the usual width.</param>
    ITutorialStep ShowText(
        LString? text, CharacterData? character = null, Pivot? pivot = null, TutorialTextType type = TutorialTextType.Default, float wpart = 1);

    /// <param name="abort">Whether the whole tutorial is aborted after that time. Otherwise, it continues with the next step.</param>
    ITutorialStep Timeout(float seconds, bool abort = true);

    /// <summary>Ends the step at the next click, wherever it is.</summary>
    /// <param name="allow">Whether a click on the world or an allowed object also has its usual effect.</param>
    ITutorialStep FinishOnAnyTap(bool allow = false);

    ITutorialStep HideTextOnAction();

    /// <summary>Reports the end of the step to analytics, with this name. Tutorials without an id need a <see cref="TutorialSystem.Context"/>.</summary>
    ITutorialStep Track(string label);
}
