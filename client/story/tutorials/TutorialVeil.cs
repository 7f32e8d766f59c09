using System.Runtime.InteropServices;
using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Darkens everything on the screen except for the targets of the current step. Also hides the counters if the step doesn't need them.</summary>
sealed class TutorialVeil : UIComponent, ILateUpdate
{
    /// <summary>How dark the veil is if the player has to do something, and if the player only has to read a text.</summary>
    const float Dark = 1, Light = .5f;

    const float FadeTime = .25f;

    /// <summary>How long the counters stay visible after a step needed them, in seconds. The next step may need them again.</summary>
    const float CounterStay = 2.5f;

    /// <summary>How long the veil stays unchanged after a step, in seconds, in case the next step starts soon. Camera movements don't count.</summary>
    const float Patience = .3f;

    readonly Spotlight _spotlight = new() { Color = Palette.Dim.Fade(.62f) };
    readonly List<SceneObject> _targets = [];

    /// <summary>The highlighted fields, in cells of the ground. Neighbouring fields are joined to one rectangle.</summary>
    readonly List<RectInt> _beds = [];

    /// <summary>The highlighted parts of screens, in UI units. Neighbouring parts are joined to one rectangle.</summary>
    readonly List<RectF> _panels = [];

    readonly List<Vector2> _hull = [];
    float _wanted;
    Tween? _fading;
    double _countersStayUntil;

    /// <summary>Whether the step that added the targets has ended.</summary>
    bool _isOver;

    float _patience;

    public TutorialVeil()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        Children = [_spotlight];
    }

    /// <summary>The highlighted objects of the current step.</summary>
    public IReadOnlyList<SceneObject> Targets => _isOver ? [] : _targets;

    /// <summary>Whether the player can use everything, so that nothing is darkened.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>Whether the player can move the camera, so that nothing is darkened.</summary>
    public bool IsClear { get; set; }

    /// <summary>Whether the counters of the main screen are hidden.</summary>
    public bool HidesCounters { get; private set; }

    /// <summary>Whether the step shows a text of the type <see cref="TutorialTextType.Default"/>, which darkens the screen even without targets.</summary>
    public bool IsSpoken { get; set; }

    /// <summary>Whether the text is at the top of the screen, where the counters are.</summary>
    public bool IsSpokenAbove { get; set; }

    public void Add(SceneObject target)
    {
        Forget();
        if (_targets.Contains(target))
            return;
        _targets.Add(target);
        if (target.Get<FarmEntityBehaviour>() is { } field)
            AddJoined(_beds, field.RectInt, Join);
    }

    /// <summary>Called at the end of a step. Its targets stay highlighted for a moment, in case the next step starts soon.</summary>
    public void Clear()
    {
        (_isOver, _patience) = (true, Patience);
        IsClear = IsSpoken = false;
    }

    public void LateUpdate()
    {
        bool isCameraMoving = WorldController.Instance?.CameraController.IsMoving == true, isBetween = IsBetweenSteps(isCameraMoving);
        if (!isBetween)
        {
            Forget();
            FadeTo(IsOpen || IsClear ? 0 : _targets.Count > 0 && !IsWatched ? Dark : IsSpoken ? Light : 0);
        }
        bool areCountersNeeded = DropSystem.Active || _targets.Exists(IsCounter);
        if (areCountersNeeded)
            _countersStayUntil = App.Clock.Now + CounterStay;
        ShowCounters(areCountersNeeded || IsOpen && !IsInterlude && !isBetween || App.Clock.Now < _countersStayUntil && !IsSpokenAbove);
        // Between two steps, the highlighted areas only move with the camera. When no targets are left, the areas stay until the veil has faded out.
        if (isBetween ? !isCameraMoving : _targets.Count == 0 && _spotlight.Strength > 0 && _wanted == 0)
            return;
        _spotlight.Begin();
        foreach (var bed in _beds)
            AddBedHole(bed);
        _panels.Clear();
        foreach (var target in _targets)
            if (target.Alive() is { IsLive: true } && target.Get<FarmEntityBehaviour>() == null && !TutorialTargets.IsFaded(target))
                if (target.HasRect)
                    AddJoined(_panels, FindPanel(target), Join);
                else
                    AddHole(target);
        foreach (var panel in _panels)
            AddPanelHole(panel);
        _spotlight.Show();
    }

    /// <summary>Returns whether a step has ended less than <see cref="Patience"/> ago and the next one hasn't started yet.</summary>
    bool IsBetweenSteps(bool isCameraMoving)
    {
        if (IsOpen || !isCameraMoving)
            _patience -= App.Clock.RealDelta;
        return _isOver && _patience > 0 && TutorialSystem.currentStep == null;
    }

    /// <summary>Removes the targets of a step that has ended.</summary>
    void Forget()
    {
        if (!_isOver)
            return;
        _isOver = false;
        _targets.Clear();
        _beds.Clear();
    }

    /// <summary>Whether the player only has to look at something: any click ends the step, and there is no arrow.</summary>
    static bool IsWatched => TutorialBehaviour.Instance is { WaitsForAnyTap: true, Arrows.Count: 0 };

    /// <summary>Whether the player is using a screen during a tutorial. The counters don't reappear then, because the next step may hide them again.</summary>
    bool IsInterlude => HidesCounters && TutorialSystem.active && !ScreenController.Instance.IsScreen<MainScreen>();

    static bool IsCounter(SceneObject target) => MainScreen.Instance is { } main && target.Alive()?.IsBelow(main) == true;

    void ShowCounters(bool visible)
    {
        if (visible != HidesCounters)
            return;
        HidesCounters = !visible;
        MainScreen.Instance?.SetVisible(visible);
    }

    void FadeTo(float strength)
    {
        if (strength == _wanted)
            return;
        _wanted = strength;
        _fading?.Kill();
        _fading = this.Animate(_spotlight.Strength, strength, FadeTime, now => _spotlight.Strength = now, Ease.OutQuad).InRealTime();
    }

    /// <summary>Adds an area to the list, and joins it with others where that is possible.</summary>
    static void AddJoined<T>(List<T> areas, T area, Func<T, T, T?> join) where T : struct
    {
        for (int i = 0; i < areas.Count; i++)
            if (join(areas[i], area) is { } joined)
            {
                areas.RemoveAt(i);
                // It may now be possible to join the larger area with another one.
                AddJoined(areas, joined, join);
                return;
            }
        areas.Add(area);
    }

    /// <summary>Joins two rectangles if they have a whole side in common. Otherwise returns null.</summary>
    static RectInt? Join(RectInt a, RectInt b)
    {
        if (a.y == b.y && a.height == b.height && (a.x + a.width == b.x || b.x + b.width == a.x))
            return new(Math.Min(a.x, b.x), a.y, a.width + b.width, a.height);
        if (a.x == b.x && a.width == b.width && (a.y + a.height == b.y || b.y + b.height == a.y))
            return new(a.x, Math.Min(a.y, b.y), a.width, a.height + b.height);
        return null;
    }

    void AddBedHole(RectInt bed)
    {
        _hull.Clear();
        int right = bed.x + bed.width, near = bed.y + bed.height;
        var plants = new Vector3(0, GetHeight(bed), 0);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(bed.x, bed.y), (bed.x, near), (right, near), (right, bed.y)])
        {
            var corner = FieldSpace.ToWorld(new(x, y));
            _hull.Add(ToCanvas(TutorialTargets.ToScreen(corner)));
            _hull.Add(ToCanvas(TutorialTargets.ToScreen(corner + plants)));
        }
        KeepOutermost();
        AddHull();
    }

    /// <summary>Returns the height of the highest plants in a rectangle of fields, in world units. Soil and seedlings count as flat.</summary>
    float GetHeight(RectInt bed)
    {
        const float Lowest = .4f;
        float height = 0;
        foreach (var target in _targets)
            if (target.Alive()?.Get<FarmEntityBehaviour>() is { } field
                && bed.Contains(new(field.RectInt.x, field.RectInt.y))
                && field.View.Alive() is { } view)
                height = MathF.Max(height, view.Bounds.Max.Y);
        return height < Lowest ? 0 : height;
    }

    /// <summary>Returns the area of an object on a screen, including parts that stick out of it a little, such as badges.</summary>
    RectF FindPanel(SceneObject target)
    {
        const float Room = 11, Overhang = 28;
        var panel = OnVeil(target);
        var all = Enclose(panel, target, depth: 2);
        return RectF.FromCorners(Vector2.Max(all.Min, panel.Min - new Vector2(Overhang)), Vector2.Min(all.Max, panel.Max + new Vector2(Overhang))).Grow(Room);
    }

    RectF Enclose(RectF area, SceneObject whole, int depth)
    {
        foreach (var part in whole.Children)
            if (part is { IsLive: true, HasRect: true })
            {
                var inside = OnVeil(part);
                area = RectF.FromCorners(Vector2.Min(area.Min, inside.Min), Vector2.Max(area.Max, inside.Max));
                if (depth > 1)
                    area = Enclose(area, part, depth - 1);
            }
        return area;
    }

    RectF OnVeil(SceneObject part) => RectF.FromCorners(ToCanvas(part.Rect.ScreenAt(0, 0)), ToCanvas(part.Rect.ScreenAt(1, 1)));

    /// <summary>Joins two rectangles if the result covers hardly more area than both together. Otherwise returns null.</summary>
    static RectF? Join(RectF a, RectF b)
    {
        var joined = RectF.FromCorners(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));
        return Area(joined) < 1.1f * (Area(a) + Area(b)) ? joined : null;

        static float Area(RectF panel) => panel.Width * panel.Height;
    }

    void AddPanelHole(RectF panel)
    {
        _hull.Clear();
        _hull.AddRange([panel.Min, new(panel.Right, panel.Y), panel.Max, new(panel.X, panel.Top)]);
        AddHull();
    }

    void AddHole(SceneObject target)
    {
        _hull.Clear();
        foreach (var corner in TutorialTargets.GetCorners(target))
            _hull.Add(ToCanvas(corner));
        KeepOutermost();
        if (_hull.Count > 2)
            Widen();
        AddHull();
    }

    void AddHull()
    {
        if (_hull.Count > 2)
            _spotlight.AddHole(CollectionsMarshal.AsSpan(_hull));
    }

    /// <summary>Replaces the points by their convex hull, counterclockwise.</summary>
    void KeepOutermost()
    {
        _hull.Sort(static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        int count = _hull.Count;
        for (int pass = 0; pass < 2; pass++)
        {
            int first = _hull.Count;
            for (int i = 0; i < count; i++)
            {
                var next = _hull[pass == 0 ? i : count - 1 - i];
                while (_hull.Count - first > 1 && Turn(_hull[^2], _hull[^1], next) <= 0)
                    _hull.RemoveAt(_hull.Count - 1);
                _hull.Add(next);
            }
            // Each pass ends with the point at which the other one begins, so keep that point only once.
            _hull.RemoveAt(_hull.Count - 1);
        }
        _hull.RemoveRange(0, count);
    }

    /// <summary>Enlarges the highlighted area of small objects.</summary>
    void Widen()
    {
        const float Smallest = 170;
        Vector2 min = _hull[0], max = _hull[0];
        foreach (var corner in _hull)
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        float size = MathF.Max(max.X - min.X, max.Y - min.Y);
        for (int i = 0; size is > 1 and < Smallest && i < _hull.Count; i++)
            _hull[i] = Vector2.Lerp((min + max) / 2, _hull[i], Smallest / size);
    }

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    Vector2 ToCanvas(Vector2 point) => _spotlight.Rect.FromScreen(point, out var local) ? local : default;
}
