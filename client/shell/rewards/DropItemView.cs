using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The icon of a flying reward, with its amount.</summary>
/// <remarks>The icon makes only one move at a time. If its screen or scene is destroyed, the move ends, and the flight is over immediately.</remarks>
public sealed class DropItemView : ItemStackView, ILateUpdate
{
    const float IconSize = 96;

    /// <summary>Lets the player click through the icon, because the click may be meant for what is behind it.</summary>
    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly DropViewOptions _options;
    Tween? _currentAnimation;
    bool _isClicked;

    /// <summary>The icon's position in the world, or null while it moves across a screen.</summary>
    Vector3? _worldPosition;

    public DropItemView(ItemStack stack, DropViewOptions options) : base(CreateIcon(GetSize(stack, options)), new LText(Lettering.Outlined("", 36)))
    {
        _options = options;
        showSingleItemCounter = options.ShowCounterLessOne;
        With = [_group];
        Rect.Size = new(IconSize);
        Children = [icon, count.label.On(Anchor.Center, y: -38)];
        SetData(options.InverseCount ? stack.WithAmount(-stack.amount) : stack);
    }

    /// <summary>Whether the icon must stop waiting: after a click, during <see cref="DropSystem.FinishFlights"/>, or if a screen covers its world.</summary>
    bool MustLeave => _isClicked || FlightState.Current.Finishing.Locked || _worldPosition != null && ScreenController.Instance.IsSceneBlocked;

    /// <summary>Puts the icon at a position in the world. It stays there when the camera moves.</summary>
    public void PlaceInWorld(Vector3 position)
    {
        _worldPosition = position;
        LateUpdate();
    }

    /// <summary>Moves the icon up and down for some seconds, or until it must leave.</summary>
    public async Task WaitFly(float delay)
    {
        if (this.Alive() == null)
            return;
        _currentAnimation?.Kill();
        _currentAnimation = this.Animate(0, MathF.Tau, 1.1f, turn => Rect.Shift = new(0, 9 * MathF.Sin(turn)), Ease.Linear).InRealTime().Repeat();
        double end = App.Clock.Now + delay;
        await Wait.Until(() => IsDestroyed || App.Clock.Now >= end || MustLeave);
        if (IsDestroyed)
            return;
        _currentAnimation.Kill();
        // The next move starts where the icon is visible now.
        Rect.Position += Rect.Shift;
        Rect.Shift = default;
    }

    /// <summary>Moves an icon that is in the world to another position there, in an arc.</summary>
    /// <param name="bulge">The offset of the arc's middle from the straight line.</param>
    public Task SceneMove(Vector3 to, Vector3 bulge, float duration)
    {
        var from = _worldPosition ?? throw new InvalidOperationException("The icon isn't in the world.");
        return Move(duration, progress => PlaceInWorld(Vector3.Lerp(from, to, progress) + bulge * Arc(progress)));
    }

    /// <summary>Moves the icon across its canvas in an arc. From then on, the icon no longer moves with the camera.</summary>
    /// <param name="to">The position at the end, in UI units of the parent.</param>
    /// <param name="bulge">The offset of the arc's middle from the straight line.</param>
    public Task ScreenMove(Vector2 to, Vector2 bulge, float duration)
    {
        _worldPosition = null;
        var from = Rect.Position;
        return Move(duration, progress => Rect.Position = Vector2.Lerp(from, to, progress) + bulge * Arc(progress));
    }

    /// <summary>Moves the icon across its canvas to a counter or another target, in an arc to the left of the straight line.</summary>
    /// <param name="to">The position at the end, in UI units of the parent.</param>
    /// <param name="height">The distance of the arc's middle from the straight line, in UI units.</param>
    public Task ScreenFly(Vector2 to, float height)
    {
        var way = to - Rect.Position;
        var left = way == default ? default : Vector2.Normalize(new(-way.Y, way.X));
        return ScreenMove(to, left * height, DropSystem.Duration);
    }

    /// <summary>Moves the icon up. In the second half of the distance, it fades out.</summary>
    public Task Flyout(float distance, float duration) => Move(duration, progress =>
    {
        Rect.Shift = new(0, distance * progress);
        _group.Alpha = Math.Min(1, 2 - 2 * progress);
    }, Ease.OutCubic);

    /// <summary>Adapts an icon that is in the world to the position and the zoom of the camera.</summary>
    public void LateUpdate()
    {
        if (_worldPosition is not { } position || WorldController.Instance is not { } world || Object.Parent is not { } parent)
            return;
        if (parent.Rect.FromScreen(world.WorldToScreenPos(position), out var point))
            Rect.Position = point;
        if (!_options.FixedScale)
            Object.Scale = new(world.CameraController.GetUIScale());
    }

    protected override void OnEnable()
    {
        if (_options.Clickable)
            OwnWhileEnabled(App.Pointers.Pressed.Follow(position => _isClicked |= Rect.ContainsScreen(position)));
    }

    /// <summary>Returns the size of the icon in UI units. Experience has a smaller icon, because it comes with nearly every reward.</summary>
    static float GetSize(ItemStack stack, DropViewOptions options) => IconSize * (stack.stackType == StackType.Experience && !options.FixedScale ? .7f : 1);

    /// <summary>Returns how much of its bulge an arc has at a moment of the move: 0 at both ends, 1 in the middle.</summary>
    static float Arc(float progress) => MathF.Sin(progress * MathF.PI);

    async Task Move(float duration, Action<float> step, Ease ease = Ease.OutQuad)
    {
        if (this.Alive() == null)
            return;
        _currentAnimation?.Kill();
        _currentAnimation = this.Animate(0, 1, duration, step, ease).InRealTime();
        await _currentAnimation.Ended;
    }
}
