using Corvane.World;

namespace Corvane.Farm;

/// <summary>Creates groups of birds and boats, which move along paths.</summary>
static class MovingGroups
{
    /// <summary>Creates a group, which moves only while the camera sees its surroundings.</summary>
    public static ActiveWhileVisible Create(LandData.MovingGroup group)
    {
        var middle = group.path.Aggregate((sum, next) => sum + next) / group.path.Length;
        Vector3[] path = [.. group.path.Select(point => FieldSpace.ToWorld(point - middle) + new Vector3(0, group.height, 0))];
        bool isFlying = group.height > 0, takesTurns = group.pause > 0;
        SceneObject[] things = [.. group.models.Select(model => Wildlife.Build(model, size: isFlying ? .75f : 1))];
        Component movement = takesTurns ? MoveInTurn(things, path, group.speed, group.pause) : MoveInCircle(things, path, group.speed);
        foreach (var thing in things)
            movement.Object.AddChild(thing);
        // The curves extend beyond the points of the path, and the models beyond the curves.
        float radius = group.path.Max(point => Vector2.Distance(point, middle)) + 3;
        return new(movement, radius) { Object = { Position = FieldSpace.ToWorld(middle) } };
    }

    /// <summary>Moves all things at the same time, at equal distances from each other.</summary>
    /// <remarks>The path can have few points (a high step), because models turn gradually at its corners.</remarks>
    static BezierAnimator MoveInCircle(SceneObject[] things, Vector3[] path, float speed) => new()
    {
        points = WildlifePaths.WithTangents(path, isLoop: true),
        speed = speed,
        rotationSpeed = 60,
        step = 1,
        animationObjects = things,
        offsets = [.. things.Select((_, i) => i / (float)things.Length)]
    };

    /// <summary>Moves one thing at a time from one end of the path to the other, with a pause in between.</summary>
    static DirectionalBezierAnimator MoveInTurn(SceneObject[] things, Vector3[] path, float speed, float pause) => new()
    {
        points = WildlifePaths.WithTangents(path, isLoop: false),
        speed = [.. things.Select(_ => speed)],
        rotationSpeed = 40,
        step = 1,
        movingObject = things,
        cycleDelay = pause
    };
}
