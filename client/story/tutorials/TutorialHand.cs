using Corvane.World;

namespace Corvane.Story;

/// <summary>A hand that moves along a path on the screen again and again, to show what the player should drag where.</summary>
/// <remarks>Call either <see cref="SetTargets"/> or <see cref="SetPositions"/> once after the creation. Without a path, the hand is invisible.</remarks>
public sealed class TutorialHand : UIComponent, ILateUpdate
{
    const float FADE_DURATION = .3f;

    /// <summary>The minimum and maximum time in which the hand moves along the whole path, in seconds.</summary>
    const float ShortestTime = .9f, LongestTime = 2.2f;

    readonly CanvasGroup _canvasGroup = new() { Alpha = 0, TakesPointers = false };
    readonly Image _draggedItem = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(124), Position = new(-8, 34) } };
    readonly Panel _hand;
    readonly HandPath _path;

    /// <summary>What the hand moves over. The path leads through those stops that are visible at the moment.</summary>
    Stop[] _stops = [];

    /// <summary>Whether the player is pressing something that the tutorial allows.</summary>
    bool _hasUserAction;

    /// <summary>The index of the last point of the path that the hand has reached, or -1.</summary>
    int _lastPosIndex = -1;

    /// <summary>The time since the hand has started to fade in at the first point, in seconds.</summary>
    float _time;

    public TutorialHand()
    {
        _draggedItem.Object.Active = false;
        var finger = Icons.Image("handUp", 156);
        finger.Rect.Position = new(56, -66);
        finger.Object.Angles = new(0, 0, 24);
        _hand = new Panel { Rect = { Size = default }, Children = [_draggedItem, finger] };
        _path = new(Object);
        With = [_canvasGroup];
        Rect.Size = default;
        Children = [_hand];
    }

    /// <summary>The speed of the hand, in UI units per second.</summary>
    public float speed { get; init; } = 700;

    /// <summary>The points of the path, in screen pixels.</summary>
    public IEnumerable<Vector2> ScreenPath => _path.Points.Select(point => Rect.Object.ToWorld(new(point, 0)).AsVector2());

    /// <summary>Whether the hand and its path disappear while the player is pressing something. Otherwise, only the hand disappears.</summary>
    public bool HideOnAction { get; private set; } = true;

    public void Init(bool hideOnAction) => HideOnAction = hideOnAction;

    /// <summary>Sets the objects over which the hand moves. It follows them if they move.</summary>
    public void SetTargets(IEnumerable<SceneObject> targets) => _stops = [.. targets.Select(target => new Stop(
        () => target.Alive() is { IsLive: true } && !TutorialTargets.IsFaded(target) ? TutorialTargets.GetArea(target).Center : null,
        () => target.Alive()?.GetAbove<IHandTarget>()))];

    /// <summary>Sets the positions over which the hand moves: in the world (<paramref name="sceneSpace"/>), or on the screen in pixels.</summary>
    public void SetPositions(IEnumerable<Vector3> positions, bool sceneSpace) => _stops = [.. positions.Select(position => sceneSpace
        ? new Stop(
            () => TutorialTargets.ToScreen(position),
            () => WorldController.Instance?.CurrentScene?.RaycastHand(TutorialTargets.ToScreen(position)))
        : new Stop(() => position.AsVector2(), () => null))];

    /// <summary>Sets the picture of the item that the hand drags, or null for none.</summary>
    public void SetIcon(Sprite? sprite)
    {
        _draggedItem.Sprite = sprite;
        _draggedItem.Object.Active = sprite != null;
    }

    /// <summary>Hides the hand while the player is pressing something, and starts it again afterwards.</summary>
    public void SetUserAction(bool active)
    {
        _hasUserAction = active;
        _hand.Object.Active = !active;
        if (active && HideOnAction)
            _canvasGroup.Alpha = 0;
        Restart();
    }

    public void LateUpdate()
    {
        // The path is also needed while the hand is hidden, because texts avoid it.
        FindPath();
        bool isHidden = _hasUserAction && HideOnAction;
        if (isHidden || _path.Points.Count == 0)
            return;
        _path.PlaceDots();
        if (_hasUserAction)
            _canvasGroup.Alpha = 1;
        else
            Move();
    }

    void Restart()
    {
        _time = 0;
        _lastPosIndex = -1;
    }

    void FindPath()
    {
        _path.Clear();
        foreach (var stop in _stops)
            if (stop.FindPoint() is { } point && Rect.FromScreen(point, out var local))
                _path.Add(local);
    }

    /// <summary>Moves the hand along the path for one frame. The hand fades in at the start, fades out at the end and then starts again.</summary>
    void Move()
    {
        // If the path is a single point, its length is 0, and the hand only taps there.
        float duration = Math.Clamp(_path.Length / speed, ShortestTime, LongestTime);
        float end = duration + 2 * FADE_DURATION;
        _time += App.Clock.Delta;
        if (_time > end)
            Restart();
        _canvasGroup.Alpha = Math.Clamp(MathF.Min(_time, end - _time) / FADE_DURATION, 0, 1);
        float progress = Math.Clamp((_time - FADE_DURATION) / duration, 0, 1);
        var (position, passed) = _path.At(progress * _path.Length);
        _hand.Rect.Position = position;
        bool isTapping = _path.Length == 0;
        _hand.Rect.Shift = isTapping ? new(0, -24 * MathF.Sin(progress * MathF.PI)) : default;
        // In a long frame, the hand can pass several points.
        while (_lastPosIndex < passed)
            OnChangePosition(++_lastPosIndex);
    }

    /// <summary>Notifies the object that the hand has just reached. A field, for example, then shows how it is sown.</summary>
    /// <param name="index">The index of a point on the path. While all stops are visible, it is also the index of a stop.</param>
    void OnChangePosition(int index)
    {
        // The drag begins at the first point, so nothing is dragged over it.
        if (index > 0)
            _stops[index].FindReceiver()?.OverHand();
    }

    /// <summary>An object or a position over which the hand moves.</summary>
    /// <param name="FindPoint">Returns the current position on the screen in pixels, or null while the object is hidden.</param>
    /// <param name="FindReceiver">Returns what reacts to the hand there, or null.</param>
    sealed record Stop(Func<Vector2?> FindPoint, Func<IHandTarget?> FindReceiver);
}
