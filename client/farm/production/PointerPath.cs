using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The path on which the pointer carries a tool from the panel to the first building. Tells whether the player makes a detour.</summary>
/// <param name="selected">The selected building. Only a deviation of more than a quarter of its width is a detour, so an unsteady hand is ignored.</param>
sealed class PointerPath(PlayerEntityBehaviour selected)
{
    /// <summary>The points of the path on the screen. They are converted for each test, because the camera can move in the meantime.</summary>
    readonly List<Vector2> _points = [];

    /// <summary>Whether the pointer has left the straight line to the selected building. Stays true if the pointer returns to the line.</summary>
    public bool HasDetour { get; private set; }

    /// <summary>Adds a point on the screen. The path begins where the pointer leaves the panel, so points over the panel are ignored until then.</summary>
    public void Add(Vector2 point, bool isOverPanel)
    {
        if (isOverPanel && _points.Count == 0)
            return;
        _points.Add(point);
        HasDetour = HasDetour || IsDetour(point, FieldSpace.FromWorld(selected.Object.WorldPosition));
    }

    /// <summary>Returns whether the path has left the straight line from its start to another goal, given in farm cells.</summary>
    public bool HasDetourTo(Vector2 goal) => _points.Exists(point => IsDetour(point, goal));

    /// <summary>Returns whether a point of the screen is beside the straight line from the start of the path to a goal, given in farm cells.</summary>
    bool IsDetour(Vector2 point, Vector2 goal)
    {
        var world = WorldController.Instance!;
        Vector2 from = world.ScreenToFieldPos(_points[0]), position = world.ScreenToFieldPos(point);
        var offset = goal - from;
        // If the path begins at the goal, this is not a number. The comparison is then false: the path has no direction yet.
        float done = Math.Clamp(Vector2.Dot(position - from, offset) / offset.LengthSquared(), 0, 1);
        return Vector2.Distance(position, from + done * offset) > selected.RectInt.width / 4f;
    }
}
