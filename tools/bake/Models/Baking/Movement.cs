using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>An animation of a model, as a function of time.</summary>
/// <param name="Name">The name under which the game plays the animation.</param>
/// <param name="Move">Sets the pose for a moment between 0 (the start) and 1 (the end). It must set the same parts at every moment.</param>
/// <param name="Loops">Whether the animation was made to be repeated. Animators ignore this: their states have a setting of their own.</param>
sealed record Movement(string Name, float Seconds, Action<Pose, float> Move, bool Loops = true)
{
    const int PosesPerSecond = 20;

    public IReadOnlyList<(float At, string Name)> Events { get; init; } = [];

    /// <summary>Calculates the animation for a model with these parts. Throws an exception if the animation moves a part that the model doesn't have.</summary>
    public ModelMovement Bake(IReadOnlyList<KitPart> parts)
    {
        int steps = Math.Max(2, (int)MathF.Round(Seconds * PosesPerSecond));
        var poses = new Pose[steps + 1];
        for (int step = 0; step <= steps; step++)
        {
            poses[step] = new();
            Move(poses[step], step / (float)steps);
        }
        var moved = poses[0].Parts.Keys;
        if (moved.FirstOrDefault(name => parts.All(part => part.Name != name)) is { } unknown)
            throw new InvalidOperationException($"The movement '{Name}' moves '{unknown}', which this model doesn't have.");
        var tracks = new List<PartTrack>();
        foreach (var (index, part) in parts.Index())
            if (moved.Contains(part.Name))
                tracks.Add(new(index, [.. poses.Select(pose => pose.Parts[part.Name])]));
        return new(Name, Seconds, Loops, [.. tracks], Events);
    }
}

/// <summary>The positions of a model's moving parts at one moment of an animation.</summary>
sealed class Pose
{
    public Dictionary<string, PartPose> Parts { get; } = [];

    /// <summary>Rotates a part about its joint, in degrees, and moves it. The kit's x axis points to the right, y up, and z to the front.</summary>
    /// <param name="pitch">The rotation about the x axis.</param>
    /// <param name="yaw">The rotation about the y axis.</param>
    /// <param name="roll">The rotation about the z axis.</param>
    /// <param name="stretch">The factor by which the part becomes taller. It becomes thinner at the same time, to keep its volume.</param>
    /// <param name="size">The factor by which the part is scaled in all directions.</param>
    public void Set(
        string part, float pitch = 0, float yaw = 0, float roll = 0, float right = 0, float up = 0, float forward = 0, float stretch = 1, float size = 1)
    {
        const float degree = MathF.PI / 180;
        var turn = Quaternion.CreateFromYawPitchRoll(yaw * degree, pitch * degree, roll * degree);
        float width = 1 / MathF.Sqrt(stretch);
        Parts[part] = new(ModelBaker.ToGame(new Vector3(right, up, forward)), ModelBaker.ToGame(turn), new Vector3(width, stretch, width) * size);
    }
}
