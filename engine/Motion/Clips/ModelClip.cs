using Engine.Formats;

namespace Engine;

/// <summary>Baked movement of a model's rigid parts. Its events have names; <see cref="Animator.Event"/> gets them.</summary>
public sealed class ModelClip : Clip
{
    readonly ModelMovement _movement;
    readonly (float At, string Name)[] _events;

    /// <summary>Callable on a worker.</summary>
    public ModelClip(string name, ModelMovement movement) : base(movement.Seconds)
    {
        Name = name;
        _movement = movement;
        _events = [.. movement.Events.OrderBy(item => item.At)];
    }

    /// <summary>Made to be repeated.</summary>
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
