using Corvane.Farm;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Cuts holes into a tutorial's veil, through which the targets of the step are visible. Neighbouring targets share a hole.</summary>
/// <param name="targets">The highlighted objects. The owner of the list changes it.</param>
sealed class VeilHoles(Spotlight spotlight, List<SceneObject> targets)
{
    /// <summary>The highlighted fields of the farm. Neighbouring fields are joined to one bed.</summary>
    readonly List<Bed> _beds = [];

    /// <summary>The highlighted parts of screens, in UI units. Neighbouring parts are joined to one rectangle.</summary>
    readonly List<RectF> _panels = [];

    /// <summary>Cuts a hole for each visible target. Call this whenever a target or the camera may have moved.</summary>
    public void Update()
    {
        spotlight.Begin();
        _beds.Clear();
        _panels.Clear();
        foreach (var target in targets)
            if (target.Alive() is { IsLive: true } && !TutorialTargets.IsFaded(target))
                Add(target);
        foreach (var bed in _beds)
            AddBedHole(bed);
        foreach (var panel in _panels)
            spotlight.AddHole([panel.Min, new(panel.Right, panel.Y), panel.Max, new(panel.X, panel.Top)]);
        spotlight.Show();
    }

    /// <summary>Cuts a hole for an object in the world. Fields and parts of screens are only collected here, because they may share a hole.</summary>
    void Add(SceneObject target)
    {
        // The minimum width or height of a hole, in UI units, so that the player notices small objects.
        const float Smallest = 170;
        if (target.Get<FarmEntityBehaviour>() is { } field)
            VeilAreas.AddJoined(_beds, new(field.RectInt, GetPlantHeight(field)), Bed.Join);
        else if (target.HasRect)
            VeilAreas.AddJoined(_panels, FindPanel(target), VeilAreas.Join);
        else
            AddHole(TutorialTargets.GetCorners(target), Smallest);
    }

    /// <summary>Returns the height of the plants on a field, in world units. Soil and seedlings count as flat.</summary>
    static float GetPlantHeight(FarmEntityBehaviour field)
    {
        const float Lowest = .4f;
        // The bounds are relative to the field's view, which stands on the ground. Their top is therefore the height.
        float height = field.View.Alive()?.Bounds.Max.Y ?? 0;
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

    RectF OnVeil(SceneObject part) => RectF.FromCorners(ToVeil(part.Rect.ScreenAt(0, 0)), ToVeil(part.Rect.ScreenAt(1, 1)));

    /// <summary>Cuts a hole around the box that contains a bed and its plants.</summary>
    void AddBedHole(Bed bed)
    {
        var up = new Vector3(0, bed.PlantHeight, 0);
        Span<Vector2> corners = stackalloc Vector2[8];
        int count = 0;
        foreach (int x in (ReadOnlySpan<int>)[bed.Cells.x, bed.Cells.xMax])
            foreach (int y in (ReadOnlySpan<int>)[bed.Cells.y, bed.Cells.yMax])
            {
                var ground = FieldSpace.ToWorld(new(x, y));
                corners[count++] = TutorialTargets.ToScreen(ground);
                corners[count++] = TutorialTargets.ToScreen(ground + up);
            }
        AddHole(corners);
    }

    /// <summary>Cuts a hole around points of the screen, in pixels.</summary>
    void AddHole(ReadOnlySpan<Vector2> pixels, float minSize = 0)
    {
        Span<Vector2> points = stackalloc Vector2[pixels.Length];
        for (int i = 0; i < points.Length; i++)
            points[i] = ToVeil(pixels[i]);
        spotlight.AddHole(points, minSize);
    }

    /// <summary>Converts a point of the screen, in pixels, to UI units. This only fails while there is no canvas, and thus no veil to see.</summary>
    Vector2 ToVeil(Vector2 point) => spotlight.Rect.FromScreen(point, out var local) ? local : default;

    /// <summary>A rectangle of fields.</summary>
    /// <param name="Cells">The cells of the ground that it covers.</param>
    /// <param name="PlantHeight">The height of its highest plants, in world units.</param>
    readonly record struct Bed(RectInt Cells, float PlantHeight)
    {
        /// <summary>Joins two beds if they have a whole side in common. Otherwise returns null.</summary>
        public static Bed? Join(Bed a, Bed b) =>
            VeilAreas.Join(a.Cells, b.Cells) is { } cells ? new Bed(cells, MathF.Max(a.PlantHeight, b.PlantHeight)) : null;
    }
}
