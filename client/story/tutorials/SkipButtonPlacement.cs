using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

/// <summary>Positions the skip button of tutorials so that it doesn't cover anything that the player needs.</summary>
/// <param name="screen">The whole screen, which contains the button.</param>
sealed class SkipButtonPlacement(BlockButton button, UIRect screen)
{
    /// <summary>The distance from the side of the screen, or from the title to the left of the button, in UI units.</summary>
    const float Side = 32;

    /// <summary>The distance from the event icons of the main screen, in UI units.</summary>
    const float EventGap = 8;

    /// <summary>The distance from the top of the screen, without and with the counters of the main screen, in UI units.</summary>
    const float Top = 18, TopWithCounters = 140;

    /// <summary>How far the button moves aside if it would cover something, in addition to its own width, in UI units. It isn't checked again there.</summary>
    const float Aside = 140;

    /// <summary>Updates the position. Call this in each frame in which the button is visible.</summary>
    /// <param name="wasVisible">Whether the button was already visible in the previous frame, so that the player may be about to click it.</param>
    /// <param name="needed">The targets and arrows of the current step.</param>
    public void Update(bool wasVisible, IEnumerable<SceneObject> needed)
    {
        // The button doesn't move while the pointer is over it, unless it covers something that the player needs.
        bool isAimedAt = wasVisible && button.Rect.ContainsScreen(App.Input.Mouse);
        if (isAimedAt && !needed.Any(Covers))
            return;
        // Screens that blur the world have their purse and their close button at the top right.
        if (ScreenController.Instance.IsWorldBlurred)
            MoveToTopLeft(needed);
        else
            MoveToTopRight(needed);
    }

    void MoveToTopLeft(IEnumerable<SceneObject> needed)
    {
        button.Rect.Anchor = Anchor.TopLeft;
        button.Rect.Position = new(Side, -Top);
        if (needed.Any(Covers))
            button.Rect.Position += new Vector2(button.Rect.Width + Aside, 0);
        else
            MoveBesideTitle();
    }

    void MoveToTopRight(IEnumerable<SceneObject> needed)
    {
        button.Rect.Anchor = Anchor.TopRight;
        button.Rect.Position = Scenario.IsLetterboxActive ? new(-Side, -Top) : new(-GetInsetBesideEvents(), -TopWithCounters);
        if (needed.Any(Covers))
            button.Rect.Position -= new Vector2(button.Rect.Width + Aside, 0);
    }

    /// <summary>Returns the distance from the right edge at which the button is beside the event icons of the main screen.</summary>
    /// <remarks>The button stays there even if the icons are hidden: they could appear just before a second click.</remarks>
    float GetInsetBesideEvents() => MainScreen.Instance is { } main && screen.FromScreen(main.Events.Rect.ScreenAt(0, 1), out var events)
        ? screen.Local.Right - events.X + EventGap
        : Side;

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

    bool Covers(SceneObject target) => target.Alive() is { IsLive: true } && TutorialTargets.GetArea(target).Overlaps(TutorialTargets.GetArea(button));
}
