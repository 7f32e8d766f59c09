namespace Corvane.Gui;

/// <summary>Describes one animation of a <see cref="GUIAnimation"/>. It starts after <c>time</c> seconds.</summary>
/// <remarks>No code plays these descriptions at present. Only a component of the target can be played, with <see cref="PlayCoroutine"/>.</remarks>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>A coroutine that has already ended. All animations that play nothing share it.</summary>
    public static readonly IEnumerator<Wait> NothingCoroutine = Enumerable.Empty<Wait>().GetEnumerator();

    public enum Type
    {
        /// <summary>Moves the target by <see cref="offsetDelta"/> and fades it to <see cref="alpha"/>. Only this type uses <see cref="ease"/>.</summary>
        Simple,

        /// <summary>Plays <see cref="clip"/> on the target.</summary>
        Clip,

        /// <summary>Plays the <see cref="IGuiAnimation"/> component of the target.</summary>
        AnimationComponent,
    }

    public SceneObject? target { get; init; }
    public Clip? clip { get; init; }
    public EaseType ease { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }

    /// <summary>The duration in seconds. It can only be set for <see cref="Type.Simple"/>. Other types take it from their clip or component.</summary>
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

    /// <summary>The component that <see cref="Type.AnimationComponent"/> plays, or null for other types.</summary>
    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
