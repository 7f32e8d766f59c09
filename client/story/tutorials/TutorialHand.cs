using Corvane.World;

namespace Corvane.Story;

/// <summary>A hand that moves along a path on the screen again and again, to show what the player should drag where.</summary>
public sealed class TutorialHand : UIComponent, ILateUpdate
{
    const float FADE_DURATION = .3f;

    /// <summary>The minimum and maximum time in which the hand moves along the whole path, in seconds.</summary>
    const float ShortestTime = .9f, LongestTime = 2.2f;

    /// <summary>The highest number of dots that show the path, and their usual distance in UI units. Long paths have larger gaps.</summary>
    const int MostDots = 24;
    const float DotGap = 52;

    readonly CanvasGroup _canvasGroup = new() { Alpha = 0, TakesPointers = false };
    readonly Image _icon = Icons.Image("handUp", 124);
    readonly Panel _hand;
    readonly List<ShapeImage> _dots = [];
    readonly List<Vector2> _path = [];

    // The hand moves either over objects or over positions. The other list is empty.
    SceneObject[] _targets = [];
    Vector3[] _positions = [];

    /// <summary>Whether <see cref="_positions"/> are in the world. Otherwise, they are on the screen.</summary>
    bool _sceneSpace;

    State _state;

    /// <summary>The index of the last point of the path that the hand has reached, or -1.</summary>
    int _lastPosIndex = -1;

    /// <summary>The time since the hand has started to fade in at the first point, in seconds.</summary>
    float _time;

    public TutorialHand()
    {
        var finger = Icons.Image("handUp", 156);
        finger.Rect.Position = new(56, -66);
        finger.Object.Angles = new(0, 0, 24);
        _icon.Rect.Position = new(-8, 34);
        _icon.Object.Active = false;
        _hand = new Panel { Rect = { Size = default }, Children = [_icon, finger] };
        With = [_canvasGroup];
        Rect.Size = default;
        Children = [_hand];
    }

    enum State
    {
        Moving,

        /// <summary>The player is pressing something, and only the path is visible.</summary>
        PathOnly,

        /// <summary>The player is pressing something, and nothing is visible.</summary>
        Hidden,
    }

    /// <summary>The speed of the hand, in UI units per second.</summary>
    public float speed { get; init; } = 700;

    /// <summary>The points of the path, in screen pixels.</summary>
    public IEnumerable<Vector2> ScreenPath => _path.Select(point => Rect.Object.ToWorld(new(point, 0)).AsVector2());

    /// <summary>Whether the hand and its path disappear while the player is pressing something. Otherwise, only the hand disappears.</summary>
    public bool HideOnAction { get; private set; } = true;

    public void Init(bool hideOnAction) => HideOnAction = hideOnAction;

    /// <summary>Sets the objects over which the hand moves. It follows them if they move.</summary>
    public void SetTargets(IEnumerable<SceneObject> targets)
    {
        _targets = [.. targets];
        Begin();
    }

    /// <summary>Sets the positions over which the hand moves: in the world (<paramref name="sceneSpace"/>), or on the screen in pixels.</summary>
    public void SetPositions(IEnumerable<Vector3> positions, bool sceneSpace)
    {
        _positions = [.. positions];
        _sceneSpace = sceneSpace;
        Begin();
    }

    public void SetIcon(Sprite? sprite)
    {
        _icon.Sprite = sprite;
        _icon.Object.Active = sprite != null;
    }

    /// <summary>Hides the hand while the player is pressing something, and starts it again afterwards.</summary>
    public void SetUserAction(bool active)
    {
        _state = !active ? State.Moving : HideOnAction ? State.Hidden : State.PathOnly;
        _hand.Object.Active = _state == State.Moving;
        // LateUpdate sets the alpha of the other states. The path of a hidden hand is still updated, because texts avoid it.
        if (_state == State.Hidden)
            _canvasGroup.Alpha = 0;
        Begin();
    }

    public void LateUpdate()
    {
        FindPath();
        if (_state == State.Hidden || _path.Count == 0)
            return;
        float length = 0;
        for (int i = 1; i < _path.Count; i++)
            length += Vector2.Distance(_path[i - 1], _path[i]);
        PlaceDots(length);
        if (_state == State.PathOnly)
            _canvasGroup.Alpha = 1;
        else
            Move(length);
    }

    /// <summary>Moves the hand along the path for one frame. The hand fades in at the start, fades out at the end and then starts again.</summary>
    void Move(float length)
    {
        // If the path is a single point, its length is 0, and the hand only taps there.
        float duration = Math.Clamp(length / speed, ShortestTime, LongestTime);
        float end = duration + 2 * FADE_DURATION;
        _time += App.Clock.Delta;
        if (_time > end)
            Begin();
        _canvasGroup.Alpha = Math.Clamp(MathF.Min(_time, end - _time) / FADE_DURATION, 0, 1);
        float progress = Math.Clamp((_time - FADE_DURATION) / duration, 0, 1);
        var (position, passed) = Along(progress * length);
        _hand.Rect.Position = position;
        bool isTapping = length == 0;
        _hand.Rect.Shift = isTapping ? new(0, -24 * MathF.Sin(progress * MathF.PI)) : default;
        // In a long frame, the hand can pass several points.
        while (_lastPosIndex < passed)
            OnChangePosition(++_lastPosIndex);
    }

    void Begin()
    {
        _time = 0;
        _lastPosIndex = -1;
    }

    void FindPath()
    {
        _path.Clear();
        foreach (var target in _targets)
            if (target.Alive() is { IsLive: true } && !TutorialTargets.IsFaded(target))
                AddPoint(TutorialTargets.GetArea(target).Center);
        foreach (var position in _positions)
            AddPoint(_sceneSpace ? TutorialTargets.ToScreen(position) : position.AsVector2());
    }

    void AddPoint(Vector2 point)
    {
        if (Rect.FromScreen(point, out var local))
            _path.Add(local);
    }

    (Vector2 Position, int Passed) Along(float distance)
    {
        for (int i = 1; i < _path.Count; i++)
        {
            float step = Vector2.Distance(_path[i - 1], _path[i]);
            if (distance < step)
                return (Vector2.Lerp(_path[i - 1], _path[i], distance / step), i - 1);
            distance -= step;
        }
        return (_path[^1], _path.Count - 1);
    }

    void PlaceDots(float length)
    {
        int count = Math.Min(MostDots, (int)(length / DotGap));
        while (_dots.Count < count)
        {
            float size = 12 + MathF.Min(10, _dots.Count * .8f);
            var dot = new ShapeImage
            {
                Shape = new PlateShape(Palette.White, size / 2) { HasShadow = true },
                TakesPointers = false,
                Rect = { Size = new(size) }
            };
            _dots.Add(dot);
            Object.AddChild(dot);
            // The dots are behind the hand.
            dot.Object.SiblingIndex = 0;
        }
        for (int i = 0; i < _dots.Count; i++)
        {
            _dots[i].Enabled = i < count;
            if (i < count)
                _dots[i].Rect.Position = Along((i + .5f) * length / count).Position;
        }
    }

    /// <summary>Notifies the object that the hand has just reached. A field, for example, then shows how it is sown.</summary>
    /// <param name="index">The index of a point on the path. While all targets are visible, it is also the index of a target.</param>
    void OnChangePosition(int index)
    {
        // The drag begins at the first point, so nothing is dragged over it.
        if (index == 0)
            return;
        var target = _targets.At(index);
        if (target.Alive()?.GetAbove<IHandTarget>() is { } answers)
            answers.OverHand();
        else if (target == null && _sceneSpace)
            WorldController.Instance?.CurrentScene?.RaycastHand(TutorialTargets.ToScreen(_positions[index]))?.OverHand();
    }
}
