namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>. It begins after <c>time</c> seconds.</summary>
/// <remarks>Only entries of the type <see cref="Type.AnimationComponent"/> can be played. Of the others, only the duration is used.</remarks>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>How the target is animated: by a movement (<c>Simple</c>), by a clip, or by its own <see cref="IGuiAnimation"/> component.</summary>
    public enum Type { Simple, Clip, AnimationComponent }

    /// <summary>A coroutine that has already ended, for animations that can't be played.</summary>
    public static IEnumerator<Wait> NothingCoroutine { get; } = new List<Wait>().GetEnumerator();

    /// <summary>The duration in seconds. Setting it has an effect only for movements, because clips and components have their own duration.</summary>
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

    public SceneObject? target { get; init; }

    /// <summary>The clip of an entry of the type <see cref="Type.Clip"/>. Only its length is used.</summary>
    public Clip? clip { get; init; }

    // These values describe a movement. They have no effect, because movements can't be played.
    public EaseType ease { get; init; }
    public Vector2 offsetDelta { get; init; }

    /// <summary>The opacity at the end of the movement.</summary>
    public float alpha { get; init; }

    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
