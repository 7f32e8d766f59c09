using Corvane.World;

namespace Corvane.Story;

/// <summary>An arrow that points at an object. A click on the arrow counts as a click on the object.</summary>
public sealed class TutorialArrow : UIComponent, ILateUpdate, IPointerClick, IClickFilter
{
    const float Size = 138, Swing = 24, SwingTime = .55f;

    /// <summary>How often the arrow checks whether it hides something that the player should read, in seconds.</summary>
    const float LookTime = .25f;

    static readonly Pivot[] Sides = [Pivot.middleTop, Pivot.middleRight, Pivot.middleLeft, Pivot.middleBottom];

    /// <summary>The areas near the target that the player should be able to read, in screen pixels.</summary>
    readonly List<RectF> _contents = [];

    readonly Image _image = Icons.Image("arrow", Size);

    /// <summary>The side of the target at which the arrow is, and the side that the tutorial has set.</summary>
    Pivot _side, _preferredSide;

    float _untilNextLook;

    public SceneObject? Target { get => field.Alive(); private set; }

    UIRect Screen => Object.Parent!.Rect;

    public TutorialArrow()
    {
        _image.TakesPointers = true;
        // The pivot is at the tip of the arrow, which stays on the target.
        _image.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f, .04f) };
        Rect.Pivot = new(.5f, 0);
        Rect.Size = new(Size, Size + Swing);
        Children = [_image];
    }

    /// <summary>Sets the object at which the arrow points. Call this only once for each arrow.</summary>
    /// <param name="pivot">The point of the object at which the arrow points. If the arrow would hide something readable there, it uses another side.</param>
    public void SetTarget(SceneObject target, Pivot? pivot, bool animate)
    {
        Target = target;
        _untilNextLook = 0;
        _preferredSide = pivot ?? Pivot.middleTop;
        _side = _preferredSide;
        var scale = target.GetRestingScale();
        bool swells = animate && target.HasRect;
        if (swells)
            Own(() => target.Alive()?.Scale = scale);
        this.Animate(0, 1, SwingTime, progress =>
        {
            _image.Rect.Shift = new(0, 6 + Swing * progress);
            if (swells)
                target.Alive()?.Scale = scale * (1 - .04f * progress);
        }, Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
        LateUpdate();
    }

    /// <summary>Sets whether the current step ends at any click. The arrow then ignores clicks, so that they reach what is behind it.</summary>
    public void SetAnyTapActive(bool active) => _image.TakesPointers = !active;

    public void LateUpdate()
    {
        // The arrow is hidden while its target is hidden or is a disabled button.
        bool isSeen = Target is { IsLive: true } target && target.Get<BlockButton>() is not { Interactable: false };
        _image.Enabled = isSeen;
        if (!isSeen)
            return;
        _untilNextLook -= App.Clock.RealDelta;
        if (_untilNextLook <= 0)
        {
            _untilNextLook = LookTime;
            _side = FindSide();
        }
        if (!Screen.FromScreen(TutorialTargets.GetPoint(Target!, _side), out var position))
            return;
        Rect.Position = position;
        Object.Angles = new(0, 0, _side.angle);
    }

    /// <summary>Returns the side of the target where the arrow hides the least. Prefers the side that the tutorial has set, and then the current one.</summary>
    Pivot FindSide()
    {
        // How much more the arrow may hide at the side that the tutorial has set, and at its current side, as a share of the arrow's area. It only moves to a
        // side that is clearly better, so that it doesn't move back and forth.
        const float Allowed = .12f, Stay = .05f;
        TutorialTargets.FindContents(Target!, _contents);
        var best = _preferredSide;
        float least = GetHidden(_preferredSide) - Allowed;
        foreach (var side in Sides)
        {
            float hidden = GetHidden(side) - (side.type == _side.type ? Stay : 0);
            if (hidden < least)
                (best, least) = (side, hidden);
        }
        return best;
    }

    /// <summary>Rates a side of the target; less is better. Returns the share of the arrow that hides something, plus 10 if it leaves the screen.</summary>
    float GetHidden(Pivot side)
    {
        const float Outside = 10;
        // Without a canvas, the arrow is invisible, and no side is better than another.
        if (!Screen.FromScreen(TutorialTargets.GetPoint(Target!, side), out var tip))
            return 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(side.angle));
        var direction = new Vector2(-sin, cos);
        var middle = tip + Size / 2 * direction;
        var area = new RectF(middle.X, middle.Y, 0, 0).Grow(Size / 2);
        float hidden = Screen.Local.Contains(tip + Size * direction) ? 0 : Outside;
        foreach (var content in _contents)
            if (Screen.FromScreen(content.Min, out var min) && Screen.FromScreen(content.Max, out var max))
                hidden += RectF.FromCorners(min, max).GetOverlap(area) / (Size * Size);
        return hidden;
    }

    bool IClickFilter.TakesClicks => Target is not { } target || App.Pointers.TakesClicks(target);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Target is not { IsLive: true } target)
            return;
        // Objects in the world have no click events: they are tapped. Everything else is a part of a screen.
        if (target.GetBelow<IDefaultTapHandler>() is { } handler)
        {
            if (TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, handler))
                handler.Tap();
        }
        else if (TutorialBehaviour.Instance.GetFilter(target) != null)
            App.Pointers.Send(PointerKind.Click, e.Copy(), target);
    }
}
