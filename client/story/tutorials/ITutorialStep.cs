using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Says in one chain what a step of a tutorial shows, what it lets the player do, and when it ends. Await it in the end.</summary>
public interface ITutorialStep : IAwaitable
{
    /// <summary>Any of its conditions ends the step. They are asked at once, and then once a frame.</summary>
    ITutorialStep AddFinishCondition(Func<bool> condition);

    /// <summary>A part of a screen that answers as usual, and is seen brightly.</summary>
    /// <param name="target">What is pressed, or something around it.</param>
    /// <param name="addArrow">Points at it.</param>
    /// <param name="pivot">Where the arrow ends.</param>
    /// <param name="animate">It swells a little with the arrow.</param>
    ITutorialStep AllowUIObject(SceneObject? target, bool addArrow = true, Pivot? pivot = null, bool animate = true);

    /// <summary>Whatever opens over that screen goes again. The player may have clicked something else just as the tutorial began, and could do nothing any more.</summary>
    ITutorialStep KeepInReach(UIScreen? screen);

    /// <summary>Asked about everything that happens to an allowed object. Of several, each may let it through or end the step.</summary>
    ITutorialStep FilterUIEvents(TutorialStep.Filter<TutorialStep.Event, PointerEvent> filter);

    /// <summary>Everything on the screen answers.</summary>
    ITutorialStep UnlockScreen();

    /// <summary>The player may look around.</summary>
    ITutorialStep UnlockDrag();

    /// <summary>Lists scroll as usual. Else each drag takes something out of them.</summary>
    ITutorialStep UnlockListScroll();

    /// <summary>Asked about everything in the world that would be tapped.</summary>
    ITutorialStep FilterWorldEvents(TutorialStep.Filter<TutorialStep.Event, IDefaultTapHandler> filter);

    /// <summary>Asked about everything in the world that a tool meets.</summary>
    ITutorialStep AllowWorldRaycast(TutorialStep.Filter<object> filter);

    /// <summary>Tools may meet such things. Without a filter, all of them.</summary>
    ITutorialStep AllowWorldRaycast<T>(TutorialStep.Filter<T>? filter = null) where T : class;

    /// <summary>What somebody speaks of, or what happens now: it is seen brightly, but doesn't answer.</summary>
    ITutorialStep Light(SceneObject? target);

    ITutorialStep AddArrow(SceneObject? target, Pivot? pivot = null, bool animate = true);

    ITutorialStep AddPulsation(SceneObject? target);

    /// <summary>A hand passes over them, from the first to the last, again and again.</summary>
    /// <param name="targets">In the world or on the screen.</param>
    /// <param name="icon">What it carries.</param>
    /// <param name="hideOnAction">It goes while the player does it.</param>
    ITutorialStep AddHand(IEnumerable<SceneObject> targets, Sprite? icon = null, bool hideOnAction = true);

    /// <inheritdoc cref="AddHand(IEnumerable{SceneObject}, Sprite, bool)"/>
    /// <param name="positions">In the world, or pixels of the screen.</param>
    /// <param name="sceneSpace">They are in the world.</param>
    /// <param name="icon">What it carries.</param>
    /// <param name="hideOnAction">It goes while the player does it.</param>
    ITutorialStep AddHand(IEnumerable<Vector3> positions, bool sceneSpace = false, Sprite? icon = null, bool hideOnAction = true);

    /// <param name="text">What is said. None: nobody speaks.</param>
    /// <param name="character">By whom.</param>
    /// <param name="pivot">On which side of the screen, if there is room.</param>
    /// <param name="type">How it looks.</param>
    /// <param name="wpart">Share of the usual width.</param>
    ITutorialStep ShowText(LString? text, CharacterData? character = null, Pivot? pivot = null, TutorialTextType type = TutorialTextType.Default, float wpart = 1);

    /// <param name="seconds">For which it lasts at most.</param>
    /// <param name="abort">The tutorial can't go on then.</param>
    ITutorialStep Timeout(float seconds, bool abort = true);

    /// <summary>The next click ends it.</summary>
    /// <param name="allow">The click also does what it usually does.</param>
    ITutorialStep FinishOnAnyTap(bool allow = false);

    /// <summary>Nobody speaks while the player does something.</summary>
    ITutorialStep HideTextOnAction();

    /// <summary>Statistics hear when it is done.</summary>
    ITutorialStep Track(string label);
}
