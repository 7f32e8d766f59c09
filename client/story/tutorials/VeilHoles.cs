using Corvane.Farm;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Cuts holes into a tutorial's veil, through which the targets of the step are visible.</summary>
/// <param name="targets">The highlighted objects. The owner of the list changes it.</param>
sealed class VeilHoles(Spotlight spotlight, List<SceneObject> targets)
{
    // What the holes show. Neighbouring fields are joined to one bed, and neighbouring parts of a screen to one panel, so that they share a hole.
    readonly List<Bed> _beds = [];
    readonly List<RectF> _panels = [];
    readonly List<SceneObject> _entities = [];

    /// <summary>Cuts a hole for each visible target. Call this whenever a target or the camera may have moved.</summary>
    public void Update()
    {
        // The minimum width or height of a hole, in UI units, so that the player notices small entities.
        const float Smallest = 170;
        Span<Vector2> corners = stackalloc Vector2[8];
        SortTargets();
        spotlight.Begin();
        foreach (var entity in _entities)
            AddHole(TutorialTargets.GetCorners(entity, corners), Smallest);
        foreach (var bed in _beds)
            AddHole(TutorialTargets.GetCorners(bed.Box, corners));
        foreach (var panel in _panels)
            spotlight.AddHole([panel.Min, new(panel.Right, panel.Y), panel.Max, new(panel.X, panel.Top)]);
        spotlight.Show();
    }

    /// <summary>Finds the visible targets, and adds each of them to the list for its kind.</summary>
    void SortTargets()
    {
        _beds.Clear();
        _panels.Clear();
        _entities.Clear();
        foreach (var target in targets)
        {
            if (target.Alive() is not { IsLive: true } || TutorialTargets.IsFaded(target))
                continue;
            if (target.Get<FarmEntityBehaviour>() is { } field)
                VeilAreas.AddJoined(_beds, new(field.RectInt, GetPlantHeight(field)), Bed.Join);
            else if (target.HasRect)
                VeilAreas.AddJoined(_panels, FindPanel(target), VeilAreas.Join);
            else
                _entities.Add(target);
        }
    }

    /// <summary>Returns the height of the plants on a field, in world units. Soil and seedlings count as flat.</summary>
    static float GetPlantHeight(FarmEntityBehaviour field)
    {
        // The bounds are relative to the field's view, which stands on the ground. Their top is therefore the height.
        float height = field.View.Alive()?.Bounds.Max.Y ?? 0;
        return height < .4f ? 0 : height;
    }

    /// <summary>Returns the area of an object on a screen, including parts that stick out of it a little, such as badges.</summary>
    RectF FindPanel(SceneObject target)
    {
        // The space around the object, and how far its parts can stick out of it, in UI units. What sticks out further is cut off.
        const float Room = 11, Overhang = 28;
        var panel = OnVeil(target);
        // The parts of parts count, too, because a chosen tile raises the card in it.
        var withParts = panel;
        foreach (var part in target.Children)
            if (part is { IsLive: true, HasRect: true })
            {
                withParts = withParts.Union(OnVeil(part));
                foreach (var inner in part.Children)
                    if (inner is { IsLive: true, HasRect: true })
                        withParts = withParts.Union(OnVeil(inner));
            }
        var largest = panel.Grow(Overhang);
        return RectF.FromCorners(Vector2.Max(withParts.Min, largest.Min), Vector2.Min(withParts.Max, largest.Max)).Grow(Room);
    }

    RectF OnVeil(SceneObject part) => RectF.FromCorners(ToVeil(part.Rect.ScreenAt(0, 0)), ToVeil(part.Rect.ScreenAt(1, 1)));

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
        public Bounds Box =>
            new(FieldSpace.ToWorld(new(Cells.x, Cells.yMax)), FieldSpace.ToWorld(new(Cells.xMax, Cells.y)) with { Y = PlantHeight });

        /// <summary>Joins two beds if they have a whole side in common. Otherwise returns null.</summary>
        public static Bed? Join(Bed a, Bed b) =>
            VeilAreas.Join(a.Cells, b.Cells) is { } cells ? new Bed(cells, MathF.Max(a.PlantHeight, b.PlantHeight)) : null;
    }
}
