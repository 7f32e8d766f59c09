using Corvane.World;

namespace Corvane.Story;

/// <summary>An arrow that points at an object. A click on the arrow counts as a click on the object.</summary>
public sealed class TutorialArrow : UIComponent, ILateUpdate, IPointerClick, IClickFilter
{
    /// <summary>The width and height of the picture, in UI units.</summary>
    public const float Size = 138;

    /// <summary>How far the arrow moves away from the target and back, in UI units, and how long each way takes, in seconds.</summary>
    const float Swing = 24, SwingTime = .55f;

    readonly Image _image = Icons.Image("arrow", Size);
    ArrowSides? _sides;

    public TutorialArrow()
    {
        _image.TakesPointers = true;
        // The pivot is at the tip of the arrow.
        _image.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f, .04f) };
        Rect.Pivot = new(.5f, 0);
        Rect.Size = new(Size, Size + Swing);
        Children = [_image];
    }

    public SceneObject? Target { get => field.Alive(); private set; }

    /// <summary>Points the arrow at an object, until the arrow is destroyed. <see cref="TutorialBehaviour.CreateArrow"/> calls this for each arrow.</summary>
    /// <param name="pivot">The point of the object at which the arrow points. If the arrow would hide something readable there, it uses another side.</param>
    /// <param name="animate">Whether the object shrinks and grows while the arrow swings. Objects in the world never do.</param>
    public void SetTarget(SceneObject target, Pivot? pivot, bool animate)
    {
        Target = target;
        _sides = new(target, screen: Object.Parent!.Rect, preferred: pivot ?? Pivot.middleTop);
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
        _image.Enabled = Target is { IsLive: true } target && target.Get<BlockButton>() is not { Interactable: false };
        if (!_image.Enabled || _sides is not { } sides)
            return;
        var side = sides.Choose();
        Rect.Position = sides.GetTip(side);
        Object.Angles = new(0, 0, side.angle);
    }

    bool IClickFilter.TakesClicks => Target is not { } target || App.Pointers.TakesClicks(target);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Target is not { IsLive: true } target)
            return;
        // Objects in the world have no click events: they are tapped. Everything else is a part of the UI.
        if (target.GetBelow<IDefaultTapHandler>() is { } handler)
        {
            if (TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, handler))
                handler.Tap();
        }
        else if (TutorialBehaviour.Instance.GetFilter(target) != null)
            App.Pointers.Send(PointerKind.Click, e.Copy(), target);
    }
}
