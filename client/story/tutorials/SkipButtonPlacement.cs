using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Positions the skip button of tutorials so that it doesn't cover anything that the player needs.</summary>
/// <param name="screen">The whole screen, which contains the button.</param>
sealed class SkipButtonPlacement(BlockButton button, UIRect screen)
{
    /// <summary>The distances from the top of the screen, with and without counters, in UI units.</summary>
    const float BelowCounters = 140, AtTop = 18;

    /// <summary>The distances from the side of the screen or a title, and from the event icons, in UI units.</summary>
    const float Side = 32, Gap = 8;

    /// <summary>How far the button moves aside if it would cover something, in addition to its own width, in UI units. It isn't checked again there.</summary>
    const float Aside = 140;

    /// <summary>Moves the button to its corner, and aside if it would cover something there.</summary>
    /// <param name="needed">The targets and arrows of the current step.</param>
    public void Update(bool wasVisible, IEnumerable<SceneObject> needed)
    {
        // The button doesn't move while the pointer is over it, unless it covers something that the player needs.
        bool isAimedAt = wasVisible && button.Rect.ContainsScreen(App.Input.Mouse);
        if (isAimedAt && !needed.Any(Covers))
            return;
        // Screens that blur the world have their purse and their close button at the top right.
        bool isLeft = ScreenController.Instance.IsWorldBlurred;
        MoveToCorner(isLeft);
        if (needed.Any(Covers))
            button.Rect.Position += new Vector2((button.Rect.Width + Aside) * (isLeft ? 1 : -1), 0);
        else if (isLeft)
            MoveBesideTitle();
    }

    void MoveToCorner(bool isLeft)
    {
        button.Rect.Anchor = isLeft ? Anchor.TopLeft : Anchor.TopRight;
        button.Rect.Position = isLeft ? new(Side, -AtTop)
            : Scenario.IsLetterboxActive ? new(-Side, -AtTop)
            : new(-GetInsetBesideEvents(), -BelowCounters);
    }

    /// <summary>Returns the distance from the right edge at which the button is beside the event icons of the main screen.</summary>
    /// <remarks>The button stays there even if the icons are hidden: they could appear just before a second click.</remarks>
    float GetInsetBesideEvents() =>
        MainScreen.Instance is { } main && screen.FromScreen(main.Events.Rect.ScreenAt(0, 1), out var events) ? screen.Local.Right - events.X + Gap : Side;

    /// <summary>Moves the button to the right of the top screen's title if it covers the title.</summary>
    void MoveBesideTitle()
    {
        if (ScreenController.Instance.Peek() is not { } top)
            return;
        foreach (var title in top.Object.AllBelow<TitleBoard>())
            if (Covers(title.Object) && screen.FromScreen(TutorialTargets.GetArea(title.Object).Max, out var end))
            {
                button.Rect.Position = button.Rect.Position with { X = end.X - screen.Local.X + Side };
                return;
            }
    }

    /// <summary>Returns whether the button covers an object at its current position.</summary>
    bool Covers(SceneObject target)
    {
        if (target.Alive() is not { IsLive: true })
            return false;
        RectF needed = TutorialTargets.GetArea(target), own = TutorialTargets.GetArea(button);
        return needed.X < own.Right && own.X < needed.Right && needed.Y < own.Top && own.Y < needed.Top;
    }
}
