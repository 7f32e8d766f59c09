namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>: an animation that begins after <c>time</c> seconds.</summary>
/// <remarks>So far, only animation components can be played. Movements and clips do nothing, but their durations count.</remarks>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>How the target is animated: by a movement (<c>Simple</c>), by a clip, or by its own <see cref="IGuiAnimation"/> component.</summary>
    public enum Type { Simple, Clip, AnimationComponent }

    /// <summary>A coroutine that has already ended, for animations that can't be played. All callers share it.</summary>
    public static IEnumerator<Wait> NothingCoroutine { get; } = new List<Wait>().GetEnumerator();

    /// <summary>The duration in seconds. Only that of a movement can be set. Clips and components have their own.</summary>
    public float duration
    {
        get => type switch
        {
            Type.Simple => field,
            Type.Clip => clip?.Seconds ?? 0,
            _ => Component?.duration ?? 0,
        };
        init;
    }

    /// <summary>The object to animate.</summary>
    public SceneObject? target { get; init; }
    public Clip? clip { get; init; }

    // Describe a movement: its easing curve, how far it moves the target, and the target's opacity at the end. Nothing reads them yet.
    public EaseType ease { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }

    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
