namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>. It begins after <c>time</c> seconds.</summary>
/// <remarks>So far, only components can be played. The data of movements and clips have no effect, except for the duration.</remarks>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    public enum Type
    {
        /// <summary>A movement of the target by <see cref="offsetDelta"/>, while its opacity changes to <see cref="alpha"/>.</summary>
        Simple,

        /// <summary>A <see cref="clip"/> for the target.</summary>
        Clip,

        /// <summary>The <see cref="IGuiAnimation"/> component of the target.</summary>
        AnimationComponent,
    }

    /// <summary>A coroutine that ends immediately, for animations that can't be played.</summary>
    public static IEnumerator<Wait> NothingCoroutine => Enumerable.Empty<Wait>().GetEnumerator();

    public SceneObject? target { get; init; }
    public Clip? clip { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }
    public EaseType ease { get; init; }

    /// <summary>The duration in seconds. Only that of a movement can be set, because clips and components have their own.</summary>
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

    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
