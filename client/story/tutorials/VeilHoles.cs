using System.Runtime.InteropServices;
using Corvane.Farm;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Cuts holes into a tutorial's veil, through which the targets of the step are visible. Neighbouring targets share a hole.</summary>
/// <param name="targets">The highlighted objects. The owner of the list changes it.</param>
sealed class VeilHoles(Spotlight spotlight, List<SceneObject> targets)
{
    /// <summary>The highlighted fields of the farm, in cells of the ground. Neighbouring fields are joined to one rectangle.</summary>
    readonly List<RectInt> _beds = [];

    /// <summary>The highlighted parts of screens, in UI units. Neighbouring parts are joined to one rectangle.</summary>
    readonly List<RectF> _panels = [];

    /// <summary>The corners of the hole that is being prepared, in UI units. Empty between two holes.</summary>
    readonly List<Vector2> _hull = [];

    /// <summary>Cuts a hole for each visible target. Call this whenever a target or the camera may have moved.</summary>
    public void Update()
    {
        spotlight.Begin();
        _beds.Clear();
        _panels.Clear();
        foreach (var target in targets)
        {
            if (target.Alive()?.Get<FarmEntityBehaviour>() is { } field)
                VeilAreas.AddJoined(_beds, field.RectInt, VeilAreas.Join);
            else if (target.Alive() is not { IsLive: true } || TutorialTargets.IsFaded(target))
                continue;
            else if (target.HasRect)
                VeilAreas.AddJoined(_panels, FindPanel(target), VeilAreas.Join);
            else
                AddHole(target);
        }
        foreach (var bed in _beds)
            AddBedHole(bed);
        foreach (var panel in _panels)
            AddPanelHole(panel);
        spotlight.Show();
    }

    /// <summary>Highlights a rectangle of fields, including the plants that grow on it.</summary>
    void AddBedHole(RectInt bed)
    {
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
        // The bounds are relative to the field's view, which stands on the ground. Their top is therefore the height.
        float height = 0;
        foreach (var target in targets)
            if (target.Alive()?.Get<FarmEntityBehaviour>() is { } field
                && bed.Contains(new(field.RectInt.x, field.RectInt.y))
                && field.View.Alive() is { } view)
                height = MathF.Max(height, view.Bounds.Max.Y);
        return height < Lowest ? 0 : height;
    }

    /// <summary>Returns the area of an object on a screen, including parts that stick out of it a little, such as badges.</summary>
    RectF FindPanel(SceneObject target)
    {
        // The space around the object, and how far its parts can stick out of it, in UI units. What sticks out further is cut off.
        const float Room = 11, Overhang = 28;
        var panel = OnVeil(target);
        var withParts = Enclose(panel, target, depth: 2);
        var largest = panel.Grow(Overhang);
        return RectF.FromCorners(Vector2.Max(withParts.Min, largest.Min), Vector2.Min(withParts.Max, largest.Max)).Grow(Room);
    }

    /// <summary>Enlarges an area, so that it contains the parts of an object: its descendants down to a depth.</summary>
    RectF Enclose(RectF area, SceneObject whole, int depth)
    {
        foreach (var part in whole.Children)
            if (part is { IsLive: true, HasRect: true })
            {
                area = area.Union(OnVeil(part));
                if (depth > 1)
                    area = Enclose(area, part, depth - 1);
            }
        return area;
    }

    RectF OnVeil(SceneObject part) => RectF.FromCorners(ToCanvas(part.Rect.ScreenAt(0, 0)), ToCanvas(part.Rect.ScreenAt(1, 1)));

    void AddPanelHole(RectF panel)
    {
        _hull.AddRange([panel.Min, new(panel.Right, panel.Y), panel.Max, new(panel.X, panel.Top)]);
        AddHull();
    }

    void AddHole(SceneObject target)
    {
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
            spotlight.AddHole(CollectionsMarshal.AsSpan(_hull));
        _hull.Clear();
    }

    /// <summary>Converts a point of the screen, in pixels, to UI units. This only fails while there is no canvas, and thus no veil to see.</summary>
    Vector2 ToCanvas(Vector2 point) => spotlight.Rect.FromScreen(point, out var local) ? local : default;
}
