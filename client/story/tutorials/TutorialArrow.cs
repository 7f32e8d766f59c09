using Corvane.Kit;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Points at something and hands on the clicks that it gets itself.</summary>
public sealed class TutorialArrow : UIComponent, ILateUpdate, IPointerClick
{
    const float Size = 138, Swing = 24, SwingTime = .55f;

    readonly Image _image = Icons.Image("arrow", Size);
    SceneObject? _target;
    Pivot _pivot;

    public SceneObject? Target => _target.Alive();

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
    /// <param name="pivot">Its point at which the arrow ends, and from where it comes.</param>
    /// <param name="animate">What lies on a screen swells a little, too.</param>
    public void SetTarget(SceneObject target, Pivot? pivot, bool animate)
    {
        (_target, _pivot) = (target, pivot ?? Pivot.middleTop);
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
        if (isSeen && !Put(_pivot) && !Put(Pivot.middleTop))
            Put(Pivot.middleBottom);
    }

    /// <returns>False when it would lie beyond the edge of the screen.</returns>
    bool Put(Pivot pivot)
    {
        var screen = Object.Parent!.Rect;
        if (!screen.FromScreen(TutorialTargets.GetPoint(_target!, pivot), out var place))
            return true;
        (Rect.Position, Object.Angles) = (place, new(0, 0, pivot.angle));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pivot.angle));
        return screen.Local.Contains(place + Size * new Vector2(-sin, cos));
    }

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
