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

    /// <summary>The corners of the hole that is being added to the spotlight, in UI units.</summary>
    readonly List<Vector2> _hull = [];

    /// <summary>The strength to which the spotlight is fading, from 0 to 1.</summary>
    float _wanted;
    Tween? _fading;

    /// <summary>The end of the current <see cref="CounterStay"/>, in seconds of <see cref="App.Clock"/>.</summary>
    double _countersStayUntil;

    /// <summary>Whether the step that added the targets has ended.</summary>
    bool _isOver;

    /// <summary>The rest of <see cref="Patience"/>, in seconds.</summary>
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
            VeilAreas.AddJoined(_beds, field.RectInt, VeilAreas.Join);
    }

    /// <summary>Called at the end of a step. Its targets stay highlighted for a moment, in case the next step starts soon.</summary>
    public void Clear()
    {
        _isOver = true;
        _patience = Patience;
        IsClear = false;
        IsSpoken = false;
    }

    public void LateUpdate()
    {
        bool isCameraMoving = WorldController.Instance?.CameraController.IsMoving == true;
        if (IsOpen || !isCameraMoving)
            _patience -= App.Clock.RealDelta;
        bool isBetweenSteps = _isOver && _patience > 0 && TutorialSystem.currentStep == null;
        if (!isBetweenSteps)
        {
            Forget();
            FadeTo(ChooseStrength());
        }
        UpdateCounters(isBetweenSteps);
        // Between two steps, the highlighted areas only move with the camera. When no targets are left, the areas stay until the veil has faded out.
        bool isFadingOut = _targets.Count == 0 && _spotlight.Strength > 0 && _wanted == 0;
        bool keepsHoles = isBetweenSteps ? !isCameraMoving : isFadingOut;
        if (!keepsHoles)
            UpdateHoles();
    }

    float ChooseStrength()
    {
        if (IsOpen || IsClear)
            return 0;
        bool mustUseTarget = _targets.Count > 0 && !IsWatched;
        return mustUseTarget ? Dark : IsSpoken ? Light : 0;
    }

    /// <summary>Hides the counters of the main screen during steps that don't need them.</summary>
    void UpdateCounters(bool isBetweenSteps)
    {
        bool areNeeded = DropSystem.Active || _targets.Exists(IsCounter);
        if (areNeeded)
            _countersStayUntil = App.Clock.Now + CounterStay;
        bool isFree = IsOpen && !IsInterlude && !isBetweenSteps;
        bool wereJustNeeded = App.Clock.Now < _countersStayUntil && !IsSpokenAbove;
        ShowCounters(areNeeded || isFree || wereJustNeeded);
    }

    void UpdateHoles()
    {
        _spotlight.Begin();
        foreach (var bed in _beds)
            AddBedHole(bed);
        _panels.Clear();
        foreach (var target in _targets)
        {
            // The fields are already in _beds.
            if (target.Alive() is not { IsLive: true } || target.Get<FarmEntityBehaviour>() != null || TutorialTargets.IsFaded(target))
                continue;
            if (target.HasRect)
                VeilAreas.AddJoined(_panels, FindPanel(target), VeilAreas.Join);
            else
                AddHole(target);
        }
        foreach (var panel in _panels)
            AddPanelHole(panel);
        _spotlight.Show();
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

    /// <summary>Highlights a rectangle of fields, including the plants that grow on it.</summary>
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
        VeilAreas.KeepOutermost(_hull);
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
        // The space around the object, and how far its parts can stick out of it, in UI units.
        const float Room = 11, Overhang = 28;
        var panel = OnVeil(target);
        var withParts = Enclose(panel, target, depth: 2);
        var largest = panel.Grow(Overhang);
        return RectF.FromCorners(Vector2.Max(withParts.Min, largest.Min), Vector2.Min(withParts.Max, largest.Max)).Grow(Room);
    }

    /// <summary>Enlarges an area so that it contains the visible parts of an object.</summary>
    /// <param name="area">The area.</param>
    /// <param name="whole">The object.</param>
    /// <param name="depth">The number of levels below the object that count as its parts.</param>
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

    /// <summary>Returns the area of an object in the veil's UI units.</summary>
    RectF OnVeil(SceneObject part) => RectF.FromCorners(ToCanvas(part.Rect.ScreenAt(0, 0)), ToCanvas(part.Rect.ScreenAt(1, 1)));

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
        VeilAreas.KeepOutermost(_hull);
        if (_hull.Count > 2)
            VeilAreas.Widen(_hull);
        AddHull();
    }

    void AddHull()
    {
        if (_hull.Count > 2)
            _spotlight.AddHole(CollectionsMarshal.AsSpan(_hull));
    }

    Vector2 ToCanvas(Vector2 point) => _spotlight.Rect.FromScreen(point, out var local) ? local : default;
}
