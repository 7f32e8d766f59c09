using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tool with which the player changes the farm, such as the one for moving entities.</summary>
/// <typeparam name="TResult">The type of the player's decision.</typeparam>
/// <typeparam name="TData">The data that the tool needs when it starts.</typeparam>
/// <remarks>While the tool is active, it receives all presses on the world, and the main screen shows only the tool's tray of buttons.</remarks>
public abstract class EditEntityToolBase<TResult, TData> : ObjectStateController<MainScreen>, IGestureControl, IWorldTool, IEditTool where TResult : class
{
    /// <summary>The vertical positions of the button panel when visible and when hidden by a drag, in UI units, and the slide's duration, in seconds.</summary>
    const float Opened = 22, Closed = -300, SlideTime = .25f;

    /// <summary>How close to an edge of the window the pointer must be to move the camera during a drag, as a fraction of the window's size.</summary>
    const float Edge = .1f;

    /// <summary>The speed of the camera when the pointer is at the very edge of the window, in cells per second.</summary>
    const float EdgeSpeed = 10;

    readonly WoodPanel _tray = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, Opened) } };

    /// <summary>Ignores clicks on the tray at first, because the player may still be clicking what was there before.</summary>
    readonly ClickDelay _clickDelay = new();

    TaskCompletionSource<TResult?>? _result;
    Vector2 _lastPoint;
    bool _holds, _cameraMoving;

    protected EditEntityToolBase(float width)
    {
        _tray.Rect.Size = new(width, 208);
        _tray.Object.Add(_clickDelay);
        Title = new TitleBoard("", 36, 230) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(44, 18) } };
        _tray.Content.Add(
            Title,
            new Row { Gap = 22, Children = [CancelButton.Sized(220, 98), ApplyButton.Sized(326, 98)] }.In(Anchor.BottomRight, new(0, 0, 34, 36)));
        Rect.Anchor = Anchor.Fill;
        Children = [_tray];
        Object.Active = false;
    }

    /// <summary>The entity that the player is editing. Null if the tool isn't active, or if it doesn't edit a single entity.</summary>
    public EntityBehaviour? Entity { get; private set; }

    public BlockButton ApplyButton { get; } = new(Tone.Leaf, radius: 28) { Glyph = "check", FontSize = 40 };
    public BlockButton CancelButton { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 34 }.Localized(GlobalKeys.Cancel);

    /// <summary>Whether a drag ends the gesture and moves the camera. False if the player has grabbed the edited object, which moves instead.</summary>
    public bool stopOnDrag => !_holds;

    protected TitleBoard Title { get; }

    /// <summary>The panel at the bottom of the window, to which derived tools add their buttons.</summary>
    protected Panel Tray => _tray.Content;

    /// <summary>Starts the tool. Completes when the player has decided.</summary>
    /// <remarks>The caller shows the tray with <see cref="MainScreen.During{T}"/>.</remarks>
    public Task<TResult?> StartEditing(EntityBehaviour? entity, TData data)
    {
        StopEditing();
        Entity = entity;
        var result = _result = new();
        WorldController.Instance!.CurrentScene!.StartWorldTool(this);
        ExpansionZonesLineWorldComponent.Get()?.ShowZones();
        SlideTray(Opened);
        _clickDelay.Begin();
        // The tool may have been started by LeaveFor, which ignores clicks until its task ends.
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

    /// <summary>Ends the tool with the player's decision. Cleans up first, so the caller of <see cref="StartEditing"/> can start a new edit at once.</summary>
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

    /// <summary>Called when the tool ends, while <see cref="Entity"/> is still set.</summary>
    protected abstract void OnStopEditing();

    /// <summary>Returns whether a press at this point grabs the edited object, so that a drag moves the object instead of the camera.</summary>
    protected abstract bool TryHold(Vector2 point);

    protected abstract void OnDrag(Vector2 point);

    protected virtual void OnDrop() { }

    /// <summary>Called when the player has clicked the world without grabbing the edited object.</summary>
    protected abstract void OnTap(Vector2 point);

    /// <summary>Returns whether the panel with the tool's buttons covers a point. While the panel slides up, its final position counts.</summary>
    protected bool IsUnderTray(Vector2 point) => _tray.Rect.ContainsScreen(point + new Vector2(0, (_tray.Rect.Position.Y - Opened) * Canvas!.ScaleFactor));

    void SlideTray(float to) => _tray.Rect.SlideTo(new(0, to), SlideTime, Ease.OutCubic).InRealTime();

    /// <summary>Moves the camera if the pointer is near an edge of the window. It moves faster the closer the pointer is to the edge.</summary>
    void MoveCameraAtEdge(Vector2 point)
    {
        var position = point / App.Window.Size;
        var offset = new Vector2(GetDepth(position.X), GetDepth(position.Y));
        if (offset == default)
        {
            StopCamera();
            return;
        }
        _cameraMoving = true;
        var ground = FieldSpace.Right * offset.X - FieldSpace.Near * offset.Y;
        WorldController.Instance!.CameraController.MoveCameraToEdge(FieldSpace.FromWorld(ground) * EdgeSpeed, () => _cameraMoving = false);
    }

    /// <summary>Returns how close a coordinate is to the window's edge: -1 at the left or bottom, 1 at the right or top, 0 if it isn't near an edge.</summary>
    static float GetDepth(float share) => share <= Edge ? MathF.Max(share / Edge - 1, -1) : share >= 1 - Edge ? MathF.Min((share - 1) / Edge + 1, 1) : 0;

    void StopCamera()
    {
        if (!_cameraMoving)
            return;
        _cameraMoving = false;
        // Sets the speed to 0 instead of ending the movement, because the camera may still have to return to the edge of the land.
        WorldController.Instance?.CameraController.MoveCameraToEdge(default);
    }

    /// <summary>Locks the world for a moment after a click on a button. Otherwise, a double click would also reach what was behind the button.</summary>
    static async Task IgnoreSecondClick()
    {
        if (WorldController.Instance is not { } world)
            return;
        using (world.Lock())
            await Wait.RealSeconds(ClickTimes.AfterEditing);
    }
}
