namespace Corvane.Story;

/// <summary>A hand that moves along a path on the screen again and again, to show what the player should drag where.</summary>
/// <remarks><see cref="TutorialBehaviour.CreateHand(bool)"/> creates it. It is invisible until it has targets or positions.</remarks>
public sealed class TutorialHand : UIComponent, ILateUpdate
{
    /// <summary>How long the hand fades in before it starts to move, and out after it has arrived, in seconds.</summary>
    const float FADE_DURATION = .3f;

    readonly CanvasGroup _canvasGroup = new() { Alpha = 0, TakesPointers = false };
    readonly Image _draggedItem = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(124), Position = new(-8, 34) } };
    readonly Panel _hand;
    readonly HandPath _path;

    /// <summary>The objects or positions that the hand moves over. The path leaves out those that are hidden at the moment.</summary>
    HandStop[] _stops = [];

    /// <summary>Whether the player is pressing something that the tutorial allows.</summary>
    bool _hasUserAction;

    /// <summary>The time since the hand has started to fade in, in seconds. It then moves along the path, fades out and starts again.</summary>
    float _time;

    /// <summary>The index of the last stop that the hand has reached since its start, or -1.</summary>
    int _lastPosIndex = -1;

    public TutorialHand()
    {
        _draggedItem.Object.Active = false;
        // The fingertip is on the path.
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
    public IEnumerable<Vector2> ScreenPath => _path.Stops.Select(stop => Object.ToWorld(new(stop.Point, 0)).AsVector2());

    /// <summary>Whether the hand and its path disappear while the player is pressing something. Otherwise, only the hand disappears.</summary>
    public bool HideOnAction { get; private set; } = true;

    public void Init(bool hideOnAction) => HideOnAction = hideOnAction;

    /// <summary>Sets the objects over which the hand moves. It follows them if they move.</summary>
    public void SetTargets(IEnumerable<SceneObject> targets) => _stops = [.. targets.Select(HandStop.AtObject)];

    /// <summary>Sets the positions over which the hand moves: in the world (<paramref name="sceneSpace"/>), or on the screen in pixels.</summary>
    public void SetPositions(IEnumerable<Vector3> positions, bool sceneSpace) =>
        _stops = [.. positions.Select(position => sceneSpace ? HandStop.InWorld(position) : HandStop.OnScreen(position.AsVector2()))];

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
        // Either only the path stays visible, or nothing.
        _canvasGroup.Alpha = active && !HideOnAction ? 1 : 0;
        Restart();
    }

    public void LateUpdate()
    {
        // The path is also needed while it is invisible, because texts avoid it.
        _path.Update(_stops);
        bool isHidden = _hasUserAction && HideOnAction;
        // If all stops are hidden, for example because a panel is fading, the hand waits for them.
        if (isHidden || _path.Stops.Count == 0)
            return;
        _path.PlaceDots();
        if (!_hasUserAction)
            Move();
    }

    void Restart()
    {
        _time = 0;
        _lastPosIndex = -1;
    }

    void Move()
    {
        // The limits for the time in which the hand moves along the whole path, in seconds.
        const float Shortest = .9f, Longest = 2.2f;
        float duration = Math.Clamp(_path.Length / speed, Shortest, Longest);
        float end = duration + 2 * FADE_DURATION;
        _time += App.Clock.Delta;
        if (_time > end)
            Restart();
        _canvasGroup.Alpha = Math.Clamp(MathF.Min(_time, end - _time) / FADE_DURATION, 0, 1);
        PlaceHand(progress: Math.Clamp((_time - FADE_DURATION) / duration, 0, 1));
    }

    /// <param name="progress">The share of the path that lies behind the hand, from 0 to 1.</param>
    void PlaceHand(float progress)
    {
        var (position, passed) = _path.At(progress * _path.Length);
        _hand.Rect.Position = position;
        // With a single stop, the hand doesn't drag anything. It taps there.
        bool isTapping = _path.Length == 0;
        _hand.Rect.Shift = isTapping ? new(0, -24 * MathF.Sin(progress * MathF.PI)) : default;
        // In a long frame, the hand can pass several stops.
        while (_lastPosIndex < passed)
            OnChangePosition(++_lastPosIndex);
    }

    /// <summary>Notifies the object that the hand has just reached. A field, for example, then shows how it is sown.</summary>
    void OnChangePosition(int index)
    {
        // The drag begins at the first stop, so nothing is dragged over it.
        if (index > 0)
            _path.Stops[index].Stop.FindReceiver()?.OverHand();
    }
}
