using Corvane.Kit;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Points at something and hands on the clicks that it gets itself.</summary>
public sealed class TutorialArrow : UIComponent, ILateUpdate, IPointerClick, IClickFilter
{
    const float Size = 138, Swing = 24, SwingTime = .55f;

    /// <summary>Seconds after which it looks again whether it lies over something that the player reads.</summary>
    const float LookTime = .25f;

    static readonly Pivot[] Sides = [Pivot.middleTop, Pivot.middleRight, Pivot.middleLeft, Pivot.middleBottom];

    readonly List<RectF> _contents = [];
    readonly Image _image = Icons.Image("arrow", Size);
    SceneObject? _target;
    Pivot _pivot, _wanted;
    float _looking;

    public SceneObject? Target => _target.Alive();

    UIRect Screen => Object.Parent!.Rect;

    public TutorialArrow()
    {
        _image.TakesPointers = true;
        // Its tip is the point that moves with the target.
        _image.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f, .04f) };
        Rect.Pivot = new(.5f, 0);
        Rect.Size = new(Size, Size + Swing);
        Children = [_image];
    }

    /// <param name="target">In the world or on a screen.</param>
    /// <param name="pivot">Its point at which the arrow ends, and from where it comes. It comes from another side where it would hide what the player reads.</param>
    /// <param name="animate">What lies on a screen swells a little, too.</param>
    public void SetTarget(SceneObject target, Pivot? pivot, bool animate)
    {
        (_target, _looking) = (target, 0);
        _pivot = _wanted = pivot ?? Pivot.middleTop;
        var scale = target.GetRestingScale();
        bool swells = animate && target.HasRect;
        if (swells)
            Own(() => target.Alive()?.Scale = scale);
        this.Animate(0, 1, SwingTime, way =>
        {
            _image.Rect.Shift = new(0, 6 + Swing * way);
            if (swells)
                target.Alive()?.Scale = scale * (1 - .04f * way);
        }, Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
        LateUpdate();
    }

    /// <summary>Any click does, so that it needn't catch those that meet it.</summary>
    public void SetAnyTapActive(bool active) => _image.TakesPointers = !active;

    public void LateUpdate()
    {
        // Nobody can press a button that does nothing yet.
        bool isSeen = _target.Alive() is { IsLive: true } target && target.Get<BlockButton>() is not { Interactable: false };
        _image.Enabled = isSeen;
        if (!isSeen)
            return;
        if ((_looking -= App.Clock.RealDelta) <= 0)
        {
            _looking = LookTime;
            _pivot = FindSide();
        }
        if (Screen.FromScreen(TutorialTargets.GetPoint(_target!, _pivot), out var place))
            (Rect.Position, Object.Angles) = (place, new(0, 0, _pivot.angle));
    }

    /// <summary>Where it hides the least. Without need it comes from where the lesson wants it, and doesn't change its side.</summary>
    Pivot FindSide()
    {
        // Parts of its own area: so much may lie under it.
        const float Allowed = .12f, Stay = .05f;
        TutorialTargets.FindContents(_target!, _contents);
        var (best, least) = (_wanted, GetHidden(_wanted) - Allowed);
        foreach (var side in Sides)
            if (GetHidden(side) - (side.type == _pivot.type ? Stay : 0) is var hidden && hidden < least)
                (best, least) = (side, hidden);
        return best;
    }

    /// <summary>How much of it would lie over something, or beyond the edge of the screen, which is worse.</summary>
    float GetHidden(Pivot side)
    {
        const float Outside = 10;
        if (!Screen.FromScreen(TutorialTargets.GetPoint(_target!, side), out var tip))
            return 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(side.angle));
        var way = new Vector2(-sin, cos);
        var middle = tip + Size / 2 * way;
        var area = new RectF(middle.X, middle.Y, 0, 0).Grow(Size / 2);
        float hidden = Screen.Local.Contains(tip + Size * way) ? 0 : Outside;
        foreach (var content in _contents)
            if (Screen.FromScreen(content.Min, out var min) && Screen.FromScreen(content.Max, out var max))
                hidden += RectF.FromCorners(min, max).GetOverlap(area) / (Size * Size);
        return hidden;
    }

    bool IClickFilter.TakesClicks => _target.Alive() is not { } target || App.Pointers.TakesClicks(target);

    void IClickFilter.OnIgnored() { }

    /// <summary>As if the click had met what it points at.</summary>
    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (_target.Alive() is not { IsLive: true } target)
            return;
        if (target.GetBelow<IDefaultTapHandler>() is { } handler)
        {
            if (TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, handler))
                handler.Tap();
        }
        else if (TutorialBehaviour.Instance.GetFilter(target) != null)
            App.Pointers.Send(PointerKind.Click, e.Copy(), target);
    }
}
