using Engine.Formats;

namespace Engine;

/// <summary>Baked movement of a model's rigid parts. Its events have names; <see cref="Animator.Event"/> gets them.</summary>
public sealed class ModelClip : Clip
{
    readonly ModelMovement _movement;

    /// <summary>Callable on a worker.</summary>
    public ModelClip(string name, ModelMovement movement) : base(movement.Seconds)
    {
        Name = name;
        _movement = movement;
    }
}
