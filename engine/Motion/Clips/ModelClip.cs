using Engine.Formats;

namespace Engine;

/// <summary>An animation from a file that moves the rigid parts of a model. Its events are passed to <see cref="Animator.Event"/> by name.</summary>
public sealed class ModelClip : Clip
{
    readonly ModelMovement _movement;
    readonly (float At, string Name)[] _events;

    /// <summary>Creates a clip. Can be called on any thread.</summary>
    public ModelClip(string name, ModelMovement movement) : base(movement.Seconds)
    {
        Name = name;
        _movement = movement;
        _events = [.. movement.Events.OrderBy(item => item.At)];
    }

    /// <summary>Whether the clip was made to be repeated.</summary>
    public bool Loops => _movement.Loops;

    internal override int EventCount => _events.Length;

    internal override float EventTime(int index) => Math.Min(_events[index].At, Seconds);

    internal override void Raise(SceneObject on, int index, Action<string>? named)
    {
        if (named != null)
            Guard.Run(named, _events[index].Name);
    }

    internal override void Show(SceneObject on, float moment, ModelPose? pose, float weight)
    {
        if (pose == null)
            throw new InvalidOperationException($"{on.Name} plays {Name}, but there is no model on it or below it.");
        pose.Add(_movement, moment, weight);
    }
}
