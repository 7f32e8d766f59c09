namespace Corvane.Gui;

/// <summary>One animation of a <see cref="GUIAnimation"/>. It starts after <c>time</c> seconds.</summary>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>A coroutine that has already ended. All parts can share it.</summary>
    public static readonly IEnumerator<Wait> NothingCoroutine = Enumerable.Empty<Wait>().GetEnumerator();

    public enum Type
    {
        /// <summary>Moves and fades the target.</summary>
        Simple,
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
            Type.AnimationComponent => Component?.duration ?? 0,
            _ => 0,
        };
        init;
    }

    IGuiAnimation? Component => target.Alive()?.Get<IGuiAnimation>();

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) =>
        type == Type.AnimationComponent && Component is { } component ? component.PlayCoroutine(owner) : NothingCoroutine;
}
