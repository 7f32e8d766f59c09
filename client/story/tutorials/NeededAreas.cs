using Corvane.Gui;

namespace Corvane.Story;

/// <summary>Finds the areas that a tutorial's text shouldn't hide: the targets, arrows and hands of the step, and with less weight the open screen.</summary>
sealed class NeededAreas(UIRect space)
{
    readonly List<(RectF Area, float Weight)> _found = [];

    /// <summary>Returns the areas, from the bottom left corner of the space, and how important each one is. The list is valid until the next call.</summary>
    public IReadOnlyList<(RectF Area, float Weight)> Find()
    {
        // The margins around the areas, in UI units. Tooltips appear above bottom panels.
        const float TargetMargin = 30, HandMargin = 50, TooltipSpace = 110;
        _found.Clear();
        foreach (var target in TutorialBehaviour.Instance.Targets)
            Add(target, TargetMargin);
        foreach (var arrow in TutorialBehaviour.Instance.Arrows)
            Add(arrow.Object, border: 0);
        foreach (var hand in TutorialBehaviour.Instance.Hands)
            AddPath([.. hand.ScreenPath], HandMargin);
        if (ScreenController.Instance.Peek() is not { } screen || screen is Gui.Shell.MainScreen)
            return _found;
        var window = screen.Object.GetBelow<IWindow>() as UIComponent;
        Add((window ?? screen).Object, window is BottomPanel ? TooltipSpace : 0, weight: .2f);
        return _found;
    }

    /// <summary>Adds points along a path, so that the space between its corners is free, too.</summary>
    void AddPath(Vector2[] corners, float border)
    {
        const int Pieces = 6;
        for (int piece = 0; piece < (corners.Length - 1) * Pieces; piece++)
        {
            var point = Vector2.Lerp(corners[piece / Pieces], corners[piece / Pieces + 1], piece % Pieces / (float)Pieces);
            Add(new RectF(point.X, point.Y, 0, 0), border);
        }
    }

    void Add(SceneObject thing, float border, float weight = 1)
    {
        if (thing.Alive() is { IsLive: true })
            Add(TutorialTargets.GetArea(thing), border, weight);
    }

    /// <summary>Adds an area of the screen, in pixels, with a border in UI units around it.</summary>
    void Add(RectF seen, float border, float weight = 1)
    {
        if (space.FromScreen(seen.Min, out var min) && space.FromScreen(seen.Max, out var max))
            _found.Add((RectF.FromCorners(min - space.Local.Min, max - space.Local.Min).Grow(border), weight));
    }
}
