using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Works while the main screen is in a state of its own, and ends with a result. Its buttons lie in a tray at the lower edge.</summary>
/// <typeparam name="TResult">What the player has decided.</typeparam>
/// <typeparam name="TData">What the tool needs to know.</typeparam>
public abstract class EditEntityToolBase<TResult, TData> : ObjectStateController<MainScreen>, IGestureControl, IWorldTool, IEditTool where TResult : class
{
    /// <summary>Of the tray: while something is dragged, it lies below the window.</summary>
    const float Opened = 22, Closed = -300, SlideTime = .25f;

    /// <summary>So much of the window, at each of its edges, moves the camera while something is dragged there.</summary>
    const float Edge = .1f;

    /// <summary>Of the camera at the very edge, in cells a second.</summary>
    const float EdgeSpeed = 10;

    readonly WoodPanel _tray = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, Opened) } };
    readonly ClickDelay _clickDelay = new();
    TaskCompletionSource<TResult?>? _result;
    Tween? _slide;
    Vector2 _lastPoint;
    bool _holds, _cameraMoving;

    protected EditEntityToolBase(float width)
    {
        _tray.Rect.Size = new(width, 208);
        _tray.Object.Add(_clickDelay);
        Title = new TitleBoard("", 36, 230) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(44, 18) } };
        _tray.Content.Add(Title, CancelButton, ApplyButton);
        Rect.Anchor = Anchor.Fill;
        Children = [_tray];
        Object.Active = false;
    }

    /// <summary>Null between edits, and where no single thing is edited.</summary>
    public EntityBehaviour? Entity { get; private set; }

    public BlockButton ApplyButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { Glyph = "check", FontSize = 40, Rect = { Anchor = Anchor.BottomRight, Position = new(-34, 36), Size = new(326, 98) } };

    public BlockButton CancelButton { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 34, Rect = { Anchor = Anchor.BottomRight, Position = new(-382, 36), Size = new(220, 98) } }.Localized(GlobalKeys.Cancel);

    /// <summary>Only what the player holds moves with the pointer. Elsewhere a drag moves the camera.</summary>
    public bool stopOnDrag => !_holds;

    protected TitleBoard Title { get; }

    /// <summary>Where the tray has room for more.</summary>
    protected Panel Tray => _tray.Content;

    /// <returns>Null when the player changed their mind.</returns>
    public Task<TResult?> StartEditing(EntityBehaviour? entity, TData data)
    {
        StopEditing();
        Entity = entity;
        var result = _result = new();
        WorldController.Instance!.CurrentScene!.StartWorldTool(this);
        ExpansionZonesLineWorldComponent.Get()?.ShowZones();
        SlideTray(Opened);
        _clickDelay.Begin();
        ScreenController.Instance.AcceptClicks();
        OnStartEditing(data);
        return result.Task;
    }

    public void StopEditing() => StopEditing(null);

    void IWorldTool.StopTool() => StopEditing();

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    public void StartGestureControl(Vector2 point)
    {
        _lastPoint = point;
        _holds = TryHold(point);
        if (_holds)
            SlideTray(Closed);
    }

    public bool UpdateGestureControl(Vector2 point, float seconds)
    {
        if (_holds)
        {
            if (point != _lastPoint)
                MoveCameraAtEdge(point);
            OnDrag(point);
        }
        _lastPoint = point;
        return true;
    }

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        bool held = _holds;
        _holds = false;
        StopCamera();
        SlideTray(Opened);
        if (held)
            OnDrop();
        else if (touchUp && !IsUnderTray(point))
            OnTap(point);
    }

    /// <summary>What is being edited goes back to how it was before all that depends on it is told, so who waits for the decision may begin the next edit at once.</summary>
    protected void StopEditing(TResult? decision)
    {
        if (_result is not { } result)
            return;
        _result = null;
        OnStopEditing();
        StopCamera();
        ExpansionZonesLineWorldComponent.Get()?.HideZones();
        WorldController.Instance?.CurrentScene?.StopWorldTool(this);
        (Entity, _holds) = (null, false);
        IgnoreSecondClick().Forget();
        result.SetResult(decision);
    }

    protected abstract void OnStartEditing(TData data);

    protected abstract void OnStopEditing();

    /// <summary>Whether a press takes hold of what is edited.</summary>
    protected abstract bool TryHold(Vector2 point);

    /// <summary>What the player holds follows the pointer.</summary>
    protected abstract void OnDrag(Vector2 point);

    /// <summary>They have let go of it.</summary>
    protected virtual void OnDrop() { }

    /// <summary>They have clicked somewhere else.</summary>
    protected abstract void OnTap(Vector2 point);

    /// <summary>The tray still comes up. Whoever clicks there means its buttons, not the land.</summary>
    protected bool IsUnderTray(Vector2 point) => _tray.Rect.ContainsScreen(point + new Vector2(0, (_tray.Rect.Position.Y - Opened) * Canvas!.ScaleFactor));

    void SlideTray(float to)
    {
        _slide?.Kill();
        _slide = _tray.Animate(_tray.Rect.Position.Y, to, SlideTime, y => _tray.Rect.Position = new(0, y), Ease.OutCubic).InRealTime();
    }

    /// <summary>The nearer the pointer is to the border of the window, the faster more of the land comes into view.</summary>
    void MoveCameraAtEdge(Vector2 point)
    {
        var place = point / App.Window.Size;
        var way = new Vector2(GetDepth(place.X), GetDepth(place.Y));
        if (way == default)
        {
            StopCamera();
            return;
        }
        _cameraMoving = true;
        var ground = FieldSpace.Right * way.X - FieldSpace.Near * way.Y;
        WorldController.Instance!.CameraController.MoveCameraToEdge(FieldSpace.FromWorld(ground) * EdgeSpeed, () => _cameraMoving = false);
    }

    /// <summary>-1 at the lower border, 1 at the upper, 0 between the edges.</summary>
    static float GetDepth(float share) => share <= Edge ? MathF.Max(share / Edge - 1, -1) : share >= 1 - Edge ? MathF.Min((share - 1) / Edge + 1, 1) : 0;

    void StopCamera()
    {
        if (!_cameraMoving)
            return;
        _cameraMoving = false;
        // Without speed: it only comes back from beyond the edge of the land.
        WorldController.Instance?.CameraController.MoveCameraToEdge(default);
    }

    /// <summary>The button is gone, and a double click would go on to what stands behind it.</summary>
    static async Task IgnoreSecondClick()
    {
        if (WorldController.Instance is not { } world)
            return;
        using (world.Lock())
            await Wait.RealSeconds(.25f);
    }
}
