using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>One stack in the air: its picture and how many there are.</summary>
/// <remarks>It makes one move at a time. When its screen or scene goes away, the move ends and the flight comes to its end at once.</remarks>
public sealed class DropItemView : ItemStackView, ILateUpdate
{
    const float IconSize = 96;

    /// <summary>Of the bobbing while it waits: how high, and how many seconds for each turn.</summary>
    const float BobHeight = 9, BobTime = 1.1f;

    /// <summary>It takes no taps: whoever taps there may mean what lies below.</summary>
    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly DropViewOptions _options;
    Tween? _currentAnimation;
    bool _isClicked;

    /// <summary>Where it is in the world; null while it moves over a screen.</summary>
    Vector3? _place;

    public DropItemView(ItemStack stack, DropViewOptions options) : base(CreateIcon(GetSize(stack, options)), new LText(Lettering.Outlined("", 36)))
    {
        _options = options;
        showSingleItemCounter = options.ShowCounterLessOne;
        With = [_group];
        Rect.Size = new(IconSize);
        count!.Rect.Position = new(0, -38);
        Children = [icon!, count];
        SetData(options.InverseCount ? stack.WithAmount(-stack.amount) : stack);
    }

    /// <summary>Puts it over a point of the world, where it stays while the camera moves.</summary>
    public void PlaceInWorld(Vector3 place)
    {
        _place = place;
        LateUpdate();
    }

    /// <summary>Bobs up and down until it is tapped, at most that many seconds. What arose in the world has no business over a window that covers its place.</summary>
    public async Task WaitFly(float delay)
    {
        if (this.Alive() == null)
            return;
        _currentAnimation?.Kill();
        _currentAnimation = this.Animate(0, MathF.Tau, BobTime, turn => Rect.Shift = new(0, BobHeight * MathF.Sin(turn)), Ease.Linear).InRealTime().Repeat();
        double end = App.Clock.Now + delay;
        await Wait.Until(() => _isClicked || IsDestroyed || App.Clock.Now >= end || DropSystem.IsLanding || _place != null && ScreenController.Instance.IsSceneBlocked);
        if (IsDestroyed)
            return;
        _currentAnimation.Kill();
        // It leaves from where it is seen.
        (Rect.Position, Rect.Shift) = (Rect.Position + Rect.Shift, default);
    }

    /// <summary>Through the world.</summary>
    /// <param name="to">Where it goes.</param>
    /// <param name="bulge">How far it leaves the straight way in the middle, and in which direction.</param>
    /// <param name="duration">In seconds.</param>
    public Task SceneMove(Vector3 to, Vector3 bulge, float duration)
    {
        var from = _place ?? default;
        return Move(duration, way => PlaceInWorld(Vector3.Lerp(from, to, way) + bulge * MathF.Sin(way * MathF.PI)));
    }

    /// <summary>Over the screen that it lies on. A moving camera no longer takes it along.</summary>
    /// <param name="to">In units of its parent.</param>
    /// <param name="bulge">How far it leaves the straight way in the middle, and in which direction.</param>
    /// <param name="duration">In seconds.</param>
    public Task ScreenMove(Vector2 to, Vector2 bulge, float duration)
    {
        _place = null;
        var from = Rect.Position;
        return Move(duration, way => Rect.Position = Vector2.Lerp(from, to, way) + bulge * MathF.Sin(way * MathF.PI));
    }

    /// <summary>Rises and fades away.</summary>
    /// <param name="distance">In units of its parent.</param>
    /// <param name="duration">In seconds.</param>
    public Task Flyout(float distance, float duration) => Move(duration, way =>
    {
        Rect.Shift = new(0, distance * way);
        _group.Alpha = Math.Min(1, 2 - 2 * way);
    }, Ease.OutCubic);

    public void LateUpdate()
    {
        if (_place is not { } place || WorldController.Instance is not { } world || Object.Parent is not { } parent)
            return;
        if (parent.Rect.FromScreen(world.WorldToScreenPos(place), out var point))
            Rect.Position = point;
        if (!_options.FixedScale)
            Object.Scale = new(world.CameraController.GetUIScale());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_options.Clickable)
            OwnWhileEnabled(App.Pointers.Pressed.Follow(place => _isClicked |= Rect.ContainsScreen(place)));
    }

    /// <summary>Stars come with nearly everything, and are smaller than that.</summary>
    static float GetSize(ItemStack stack, DropViewOptions options) => IconSize * (stack.stackType == StackType.Experience && !options.FixedScale ? .7f : 1);

    async Task Move(float duration, Action<float> step, Ease ease = Ease.OutQuad)
    {
        if (this.Alive() == null)
            return;
        _currentAnimation?.Kill();
        _currentAnimation = this.Animate(0, 1, duration, step, ease).InRealTime();
        await _currentAnimation.Ended;
    }
}
