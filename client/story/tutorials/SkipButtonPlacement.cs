using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Story;

/// <summary>Positions the skip button of tutorials so that it doesn't cover anything that the player needs.</summary>
/// <param name="button">The button.</param>
/// <param name="screen">The whole screen, which contains the button.</param>
sealed class SkipButtonPlacement(BlockButton button, UIRect screen)
{
    /// <summary>The distances from the upper and the side edge of the screen, and from the event icons, in UI units.</summary>
    const float BelowCounters = 140, AtTop = 18, Side = 32, Gap = 8;

    /// <summary>How far the button moves aside if it would cover something, in addition to its own width, in UI units.</summary>
    const float Aside = 140;

    /// <summary>Returns whether the button covers one of these objects.</summary>
    public bool CoversAny(IEnumerable<SceneObject> needed) => needed.Any(Covers);

    /// <summary>Positions the button: top left if the world is blurred, top right in scenarios with black bars, otherwise below the counters.</summary>
    /// <remarks>Below the counters, the button stays beside the event icons even if they are hidden: they could appear just before a second click.</remarks>
    /// <param name="needed">The objects that the button shouldn't cover.</param>
    public void Update(IEnumerable<SceneObject> needed)
    {
        bool isLeft = ScreenController.Instance.IsWorldBlurred, isAtTop = isLeft || Scenario.IsLetterboxActive;
        int inwards = isLeft ? 1 : -1;
        button.Rect.Anchor = isLeft ? Anchor.TopLeft : Anchor.TopRight;
        float inset = Side;
        if (!isAtTop && MainScreen.Instance is { } main && screen.FromScreen(main.Events.Rect.ScreenAt(0, 1), out var events))
            inset = screen.Local.Right - events.X + Gap;
        button.Rect.Position = new(inset * inwards, isAtTop ? -AtTop : -BelowCounters);
        if (CoversAny(needed))
            button.Rect.Position += new Vector2((button.Rect.Width + Aside) * inwards, 0);
        else if (isLeft && FindCoveredTitle() is { } title && screen.FromScreen(TutorialTargets.GetArea(title).Max, out var end))
            button.Rect.Position = new(end.X - screen.Local.X + Side, button.Rect.Position.Y);
    }

    /// <summary>Returns the title of the top screen if the button covers it, otherwise null.</summary>
    SceneObject? FindCoveredTitle()
    {
        if (ScreenController.Instance.Peek() is { } top)
            foreach (var title in top.Object.AllBelow<TitleBoard>())
                if (Covers(title.Object))
                    return title.Object;
        return null;
    }

    /// <summary>Returns whether the button covers an object.</summary>
    bool Covers(SceneObject target)
    {
        if (target.Alive() is not { IsLive: true })
            return false;
        RectF needed = TutorialTargets.GetArea(target), own = TutorialTargets.GetArea(button);
        return needed.X < own.Right && own.X < needed.Right && needed.Y < own.Top && own.Y < needed.Top;
    }
}
