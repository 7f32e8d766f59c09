namespace Corvane.Gui;

/// <summary>An entry on the timeline of a <see cref="GUIAnimation"/>. It begins after <c>time</c> seconds.</summary>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>A coroutine that has already ended, for animations that play nothing. It has no state, so all of them can share it.</summary>
    public static readonly IEnumerator<Wait> NothingCoroutine = Enumerable.Empty<Wait>().GetEnumerator();

    /// <summary>What the entry describes. A timeline plays nothing itself, so movements and clips only determine how long it lasts.</summary>
    public enum Type
    {
        /// <summary>A movement of the target by <see cref="offsetDelta"/>, while its opacity changes to <see cref="alpha"/>.</summary>
        Simple,

        /// <summary>A <see cref="clip"/> for the target.</summary>
        Clip,

        /// <summary>The <see cref="IGuiAnimation"/> component of the target, which can play itself.</summary>
        AnimationComponent,
    }

    public SceneObject? target { get; init; }
    public Clip? clip { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }
    public EaseType ease { get; init; }

    /// <summary>The duration in seconds. Set it only for a simple animation, because clips and components have their own duration.</summary>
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
