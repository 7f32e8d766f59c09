using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Positions the skip button of tutorials so that it doesn't cover anything that the player needs.</summary>
/// <param name="screen">The whole screen, which contains the button.</param>
sealed class SkipButtonPlacement(BlockButton button, UIRect screen)
{
    /// <summary>The distances from the upper and the side edge of the screen, and from the event icons, in UI units.</summary>
    const float BelowCounters = 140, AtTop = 18, Side = 32, Gap = 8;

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
        if (isLeft)
            Place(Anchor.TopLeft, Side, AtTop);
        else if (Scenario.IsLetterboxActive)
            Place(Anchor.TopRight, -Side, AtTop);
        else
            Place(Anchor.TopRight, -GetInsetBesideEvents(), BelowCounters);

        var corner = button.Rect.Position;
        float aside = button.Rect.Width + Aside;
        if (needed.Any(Covers))
            button.Rect.Position = corner + new Vector2(isLeft ? aside : -aside, 0);
        else if (isLeft && FindCoveredTitle() is { } title && screen.FromScreen(TutorialTargets.GetArea(title).Max, out var end))
            button.Rect.Position = new(end.X - screen.Local.X + Side, corner.Y);
    }

    void Place(Anchor corner, float x, float fromTop)
    {
        button.Rect.Anchor = corner;
        button.Rect.Position = new(x, -fromTop);
    }

    /// <summary>Returns the distance from the right edge at which the button is beside the event icons of the main screen.</summary>
    /// <remarks>The button stays there even if the icons are hidden: they could appear just before a second click.</remarks>
    float GetInsetBesideEvents() =>
        MainScreen.Instance is { } main && screen.FromScreen(main.Events.Rect.ScreenAt(0, 1), out var events) ? screen.Local.Right - events.X + Gap : Side;

    /// <summary>Returns the title of the top screen if the button covers it, otherwise null.</summary>
    SceneObject? FindCoveredTitle()
    {
        if (ScreenController.Instance.Peek() is { } top)
            foreach (var title in top.Object.AllBelow<TitleBoard>())
                if (Covers(title.Object))
                    return title.Object;
        return null;
    }

    bool Covers(SceneObject target)
    {
        if (target.Alive() is not { IsLive: true })
            return false;
        RectF needed = TutorialTargets.GetArea(target), own = TutorialTargets.GetArea(button);
        return needed.X < own.Right && own.X < needed.Right && needed.Y < own.Top && own.Y < needed.Top;
    }
}
