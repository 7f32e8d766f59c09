namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>: an animation that begins after <c>time</c> seconds.</summary>
/// <remarks>The game can only play animation components. Movements and clips are descriptions, of which only the duration is used.</remarks>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>How the target is animated: by a movement (<c>Simple</c>), by a clip, or by its own <see cref="IGuiAnimation"/> component.</summary>
    public enum Type { Simple, Clip, AnimationComponent }

    /// <summary>A coroutine without steps, for animations that can't be played. All callers can share it, because it has nothing left to do.</summary>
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

    public SceneObject? target { get; init; }

    public Clip? clip { get; init; }

    // A movement: its easing curve, how far it moves the target, and the target's opacity at the end.
    public EaseType ease { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }

    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    /// <param name="owner">The timeline to which the entry belongs. It is passed on to the component.</param>
    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
