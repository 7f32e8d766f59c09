using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>A movement as a function of time.</summary>
/// <param name="Move">Sets the pose for a moment from 0 to 1.</param>
sealed record Movement(string Name, float Seconds, Action<Pose, float> Move, bool Loops = true)
{
    const int PosesPerSecond = 20;

    public IReadOnlyList<(float At, string Name)> Events { get; init; } = [];

    public ModelMovement Bake(IReadOnlyList<KitPart> parts)
    {
        int steps = Math.Max(2, (int)MathF.Round(Seconds * PosesPerSecond));
        var poses = Enumerable.Range(0, steps + 1).Select(step =>
        {
            var pose = new Pose();
            Move(pose, step / (float)steps);
            return pose;
        }).ToArray();
        if (poses[0].Parts.Keys.FirstOrDefault(name => parts.All(part => part.Name != name)) is { } unknown)
            throw new InvalidOperationException($"The movement '{Name}' moves '{unknown}', which this model doesn't have.");
        var tracks = parts.Select((part, index) => (part.Name, index)).Where(part => poses[0].Parts.ContainsKey(part.Name))
            .Select(part => new PartTrack(part.index, [.. poses.Select(pose => pose.Parts[part.Name])]));
        return new(Name, Seconds, Loops, [.. tracks], Events);
    }
}

/// <summary>Where the parts are at one moment.</summary>
sealed class Pose
{
    public Dictionary<string, PartPose> Parts { get; } = [];

    /// <summary>Turns a part about its joint, in degrees, and shifts it. Axes are those of the kit: x to the right, y up, z to the front.</summary>
    /// <param name="stretch">Makes it taller; what is stretched keeps its volume.</param>
    public void Set(string part, float pitch = 0, float yaw = 0, float roll = 0, float right = 0, float up = 0, float forward = 0, float stretch = 1, float size = 1)
    {
        const float degree = MathF.PI / 180;
        var turn = Quaternion.CreateFromYawPitchRoll(yaw * degree, pitch * degree, roll * degree);
        float width = 1 / MathF.Sqrt(stretch);
        Parts[part] = new(ModelBaker.ToGame(new(right, up, forward)), new(-turn.X, -turn.Y, turn.Z, turn.W), new Vector3(width, stretch, width) * size);
    }
}
