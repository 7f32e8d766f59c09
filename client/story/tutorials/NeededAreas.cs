using Corvane.Gui;

namespace Corvane.Story;

/// <summary>Finds the areas that a tutorial's text shouldn't hide: the targets, arrows and hands of the step, and with less weight the open screen.</summary>
/// <param name="space">The rectangle that contains the text. The areas are relative to its bottom left corner, in UI units.</param>
sealed class NeededAreas(UIRect space)
{
    readonly List<(RectF Area, float Weight)> _found = [];

    /// <summary>Returns the areas, and how important each one is. The list is valid until the next call.</summary>
    public IReadOnlyList<(RectF Area, float Weight)> Find()
    {
        // The free space around the areas, in UI units. Tooltips appear above bottom panels.
        const float TargetMargin = 30, HandMargin = 50, TooltipSpace = 110;
        _found.Clear();
        foreach (var target in TutorialBehaviour.Instance.Targets)
            AddObject(target, TargetMargin);
        foreach (var arrow in TutorialBehaviour.Instance.Arrows)
            AddObject(arrow.Object, margin: 0);
        foreach (var hand in TutorialBehaviour.Instance.Hands)
            AddPath([.. hand.ScreenPath], HandMargin);
        // The main screen fills the whole view, so only its targets count.
        if (ScreenController.Instance.Peek() is not { } screen || screen is Gui.Shell.MainScreen)
            return _found;
        // The low weight lets the text hide a part of the window rather than a target.
        var window = screen.Object.GetBelow<IWindow>() as UIComponent;
        AddObject((window ?? screen).Object, window is BottomPanel ? TooltipSpace : 0, weight: .2f);
        return _found;
    }

    /// <summary>Adds points along the path of a hand. The path's end needs none: it is a target itself, or within the margin of the last point.</summary>
    void AddPath(Vector2[] corners, float margin)
    {
        const int Pieces = 6;
        for (int piece = 0; piece < (corners.Length - 1) * Pieces; piece++)
        {
            var point = Vector2.Lerp(corners[piece / Pieces], corners[piece / Pieces + 1], piece % Pieces / (float)Pieces);
            AddPixels(new RectF(point.X, point.Y, 0, 0), margin);
        }
    }

    void AddObject(SceneObject thing, float margin, float weight = 1)
    {
        if (thing.Alive() is { IsLive: true })
            AddPixels(TutorialTargets.GetArea(thing), margin, weight);
    }

    /// <summary>Adds an area of the screen, in pixels, with a margin in UI units around it.</summary>
    void AddPixels(RectF area, float margin, float weight = 1)
    {
        if (space.FromScreen(area.Min, out var min) && space.FromScreen(area.Max, out var max))
            _found.Add((RectF.FromCorners(min - space.Local.Min, max - space.Local.Min).Grow(margin), weight));
    }
}
