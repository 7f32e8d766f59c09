using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tool with which the player changes the farm, such as the one for moving entities. The other part moves the camera.</summary>
/// <typeparam name="TResult">The type of the player's decision.</typeparam>
/// <typeparam name="TData">The data that the tool needs when it starts.</typeparam>
/// <remarks>While the tool is active, it receives all presses on the world, and its tray replaces the usual buttons on the main screen.</remarks>
public abstract partial class EditEntityToolBase<TResult, TData> : ObjectStateController<MainScreen>, IGestureControl, IWorldTool, IEditTool
    where TResult : class
{
    /// <summary>The vertical positions of the tray when visible and when hidden by a drag, in UI units.</summary>
    const float Opened = 22, Closed = -300;

    readonly WoodPanel _tray = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, Opened) } };

    /// <summary>Ignores clicks on the tray at first, because the player may still be clicking what was there before.</summary>
    readonly ClickDelay _clickDelay = new();

    TaskCompletionSource<TResult?>? _result;
    Vector2 _lastPoint;

    /// <summary>Whether the current press has grabbed the edited object, which then follows the pointer. Other drags move the camera.</summary>
    bool _holds;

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
    public bool stopOnDrag => !_holds;

    protected TitleBoard Title { get; }

    /// <summary>The content of the tray, to which derived tools add their buttons.</summary>
    protected Panel Tray => _tray.Content;

    /// <summary>Starts the tool. Completes when the player has decided. The caller shows the tray with <see cref="MainScreen.During{T}"/>.</summary>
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
        // True, because the gesture goes on until the player releases the pointer or begins to move the camera.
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
        Entity = null;
        _holds = false;
        // Otherwise, a double click on a button of the tray would also reach what was behind it.
        WorldController.Instance?.LockFor(ClickTimes.AfterEditing).Forget();
        result.SetResult(decision);
    }

    protected abstract void OnStartEditing(TData data);

    /// <summary>Called when the tool ends, while <see cref="Entity"/> is still set.</summary>
    protected abstract void OnStopEditing();

    /// <summary>Called once per press, when the tool begins to handle it. Returns whether the press grabs the edited object.</summary>
    protected abstract bool TryHold(Vector2 point);

    protected abstract void OnDrag(Vector2 point);
    protected virtual void OnDrop() { }

    /// <summary>Called when the player has clicked the world without grabbing the edited object.</summary>
    protected abstract void OnTap(Vector2 point);

    /// <summary>Returns whether the tray covers a point of the screen, or will cover it when it has slid up.</summary>
    protected bool IsUnderTray(Vector2 point)
    {
        float missing = (Opened - _tray.Rect.Position.Y) * Canvas!.ScaleFactor;
        return _tray.Rect.ContainsScreen(point - new Vector2(0, missing));
    }

    void SlideTray(float to) => _tray.Rect.SlideTo(new(0, to), .25f, Ease.OutCubic).InRealTime();
}
