namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>. It begins after <c>time</c> seconds. Each type has its own class.</summary>
/// <remarks>Only components play their animation themselves. Code that plays a timeline must animate the targets of the other types itself.</remarks>
public abstract record GUIAnimationPart(GUIAnimationPart.Type type, float time) : IGuiAnimation
{
    public enum Type { Simple, Clip, AnimationComponent }

    /// <summary>A coroutine that ends immediately, for animations that can't play themselves.</summary>
    public static IEnumerator<Wait> NothingCoroutine => Enumerable.Empty<Wait>().GetEnumerator();

    public SceneObject? target { get; init; }

    /// <summary>The duration in seconds.</summary>
    public abstract float duration { get; }

    public virtual IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => NothingCoroutine;
}

/// <summary>A movement of the target by an offset, while its opacity changes.</summary>
public sealed record MovementPart(float time, float duration) : GUIAnimationPart(Type.Simple, time)
{
    public override float duration { get; } = duration;
    public Vector2 offsetDelta { get; init; }

    /// <summary>The opacity at the end of the movement.</summary>
    public float alpha { get; init; }

    public EaseType ease { get; init; }
}

/// <summary>A clip that animates the target.</summary>
public sealed record ClipPart(float time, Clip? clip) : GUIAnimationPart(Type.Clip, time)
{
    public override float duration => clip?.Seconds ?? 0;
}

/// <summary>The animation of the target's <see cref="IGuiAnimation"/> component. Without such a component, nothing happens.</summary>
public sealed record ComponentPart(float time) : GUIAnimationPart(Type.AnimationComponent, time)
{
    public override float duration => Component?.duration ?? 0;

    IGuiAnimation? Component => target.Alive()?.Get<IGuiAnimation>();

    public override IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
