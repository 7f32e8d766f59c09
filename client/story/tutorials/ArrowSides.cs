namespace Corvane.Story;

/// <summary>Chooses the side of a target at which the arrow of a tutorial hides the least.</summary>
/// <param name="screen">The whole screen, which contains the arrow.</param>
/// <param name="preferred">The side that the tutorial has set.</param>
sealed class ArrowSides(SceneObject target, UIRect screen, Pivot preferred)
{
    /// <summary>How often the sides are compared, in seconds.</summary>
    const float CheckTime = .25f;

    static readonly Pivot[] Sides = [Pivot.middleTop, Pivot.middleRight, Pivot.middleLeft, Pivot.middleBottom];

    /// <summary>The areas near the target that the player should be able to read, in screen pixels.</summary>
    readonly List<RectF> _contents = [];
    float _untilNextCheck;
    Pivot _current;

    /// <summary>Returns the best side. Call this in each frame, because other things can appear near the target at any time.</summary>
    public Pivot Choose()
    {
        _untilNextCheck -= App.Clock.RealDelta;
        if (_untilNextCheck <= 0)
        {
            _untilNextCheck = CheckTime;
            TutorialTargets.FindContents(target, _contents);
            _current = FindBest();
        }
        return _current;
    }

    /// <summary>Returns the position of the arrow's tip at a side of the target, relative to the screen, in UI units.</summary>
    public Vector2 GetTip(Pivot side) => FromPixels(TutorialTargets.GetPoint(target, side));

    Pivot FindBest()
    {
        // How much more the arrow may hide at the side that the tutorial has set, and at its current side, as a share of the arrow's area. It only moves to a
        // side that is clearly better, so that it doesn't move back and forth.
        const float Allowed = .12f, Stay = .05f;
        var best = preferred;
        float least = GetHidden(preferred) - Allowed;
        foreach (var side in Sides)
        {
            float hidden = GetHidden(side) - (side.type == _current.type ? Stay : 0);
            if (hidden < least)
                (best, least) = (side, hidden);
        }
        return best;
    }

    /// <summary>Rates a side of the target; less is better. Returns the share of the arrow that hides something, plus 10 if it leaves the screen.</summary>
    float GetHidden(Pivot side)
    {
        const float Outside = 10, Size = TutorialArrow.Size;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(side.angle));
        Vector2 tip = GetTip(side), direction = new(-sin, cos), middle = tip + Size / 2 * direction;
        var arrow = new RectF(middle.X, middle.Y, 0, 0).Grow(Size / 2);
        float hidden = screen.Local.Contains(tip + Size * direction) ? 0 : Outside;
        foreach (var content in _contents)
            hidden += RectF.FromCorners(FromPixels(content.Min), FromPixels(content.Max)).GetOverlap(arrow) / (Size * Size);
        return hidden;
    }

    Vector2 FromPixels(Vector2 point) => screen.FromScreen(point, out var local) ? local : default;
}
