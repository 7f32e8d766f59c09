namespace Corvane.Story;

// What ends the step: a condition, a timeout or a click anywhere. The filters of TutorialStep.Filters.cs and TutorialStep.World.cs can end it, too.
public sealed partial class TutorialStep
{
    ITutorialStep ITutorialStep.AddFinishCondition(Func<bool> condition) => Change(() => FinishWhen(condition).Forget());

    ITutorialStep ITutorialStep.Timeout(float seconds, bool abort) => Change(() => FinishAfter(seconds, abort).Forget());

    ITutorialStep ITutorialStep.FinishOnAnyTap(bool allow)
    {
        AllowWorld();
        double begun = App.Clock.Now;
        CombineFilters(ref _uiFilter, (what, e) => FilterAnyTap(what, e, begun, allow));
        // Without a filter, nothing in the world can be tapped. Long taps stay blocked, because they would start to edit the farm.
        if (allow)
            CombineFilters(ref _tapFilter, (what, _) => what == Event.WorldObjectLongTap ? Result.Deny : Result.Allow);
        return Change(() => Overlay.FinishOnAnyTap());
    }

    ITutorialStep ITutorialStep.Track(string label) => Change(() => trackLabel = label);

    async Task FinishWhen(Func<bool> condition)
    {
        var run = GameRun.Current;
        // During a restart of the game, the objects that a condition uses may be gone before the tutorial ends.
        bool Holds() => _completed || !run.IsOver && condition();
        try
        {
            // Wait.Until takes at least one frame, but a step whose condition is already true must not show anything.
            if (!Holds())
                await Wait.Until(Holds);
            Finish();
        }
        catch (Exception failure)
        {
            // After an exception, the condition isn't checked again, so the step might never end.
            if (!_completed)
                Abort(failure);
        }
    }

    async Task FinishAfter(float seconds, bool abort)
    {
        await seconds;
        if (!abort)
            Finish();
        else if (!_completed)
            Abort(new AbortTutorialException("Tutorial step timeout"));
    }

    /// <summary>Decides about a pointer event in a step that ends at any click.</summary>
    /// <param name="begun">The time at which the step began to wait for a click.</param>
    /// <param name="allow">Whether events also have their usual effect.</param>
    static Result FilterAnyTap(Event what, PointerEvent e, double begun, bool allow)
    {
        bool isClick = what == Event.UIPointerClick;
        if (isClick && IsTooEarly(e, begun))
        {
            App.Pointers.Ignore(e.Pressed, "the tutorial's step has only just begun");
            return Result.Deny;
        }
        // A click on the text only ends the step. It doesn't reach what is behind the text.
        bool isAllowed = allow && !Overlay.IsTextAt(e.PressPosition);
        if (isClick)
            return isAllowed ? Result.AllowAndFinish : Result.DenyAndFinish;
        return isAllowed ? Result.Allow : Result.Deny;
    }

    /// <summary>Returns whether a click came before the player can have noticed the step, so that it was meant for something else.</summary>
    static bool IsTooEarly(PointerEvent e, double begun)
    {
        // The second click of a double click must not skip a text.
        float noticeTime = Overlay.HasText ? ClickTimes.Second : ClickTimes.Notice;
        double pressedAt = App.Clock.Now - e.PressTime;
        return pressedAt < begun + noticeTime;
    }
}
