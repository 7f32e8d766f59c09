namespace Corvane.Gui;

/// <summary>One movement of a <see cref="GUIAnimation"/>, from its moment on.</summary>
public sealed record GUIAnimationPart(GUIAnimationPart.Type type, float time = 0) : IGuiAnimation
{
    /// <summary>Has ended already, and so can be shared.</summary>
    public static readonly IEnumerator<Wait> NothingCoroutine = Enumerable.Empty<Wait>().GetEnumerator();

    readonly float _duration;

    public enum Type
    {
        /// <summary>Moves and fades its target.</summary>
        Simple,
        Clip,

        /// <summary>What the target itself brings.</summary>
        AnimationComponent,
    }

    public SceneObject? target { get; init; }
    public Clip? clip { get; init; }
    public EaseType ease { get; init; }
    public Vector2 offsetDelta { get; init; }
    public float alpha { get; init; }

    /// <summary>Only a simple part has one of its own.</summary>
    public float duration
    {
        get => type switch
        {
            Type.Simple => _duration,
            Type.Clip => clip?.Seconds ?? 0,
            Type.AnimationComponent => Component?.duration ?? 0,
            _ => 0,
        };
        init => _duration = value;
    }

    IGuiAnimation? Component => target.Alive()?.Get<IGuiAnimation>();

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) =>
        type == Type.AnimationComponent && Component is { } component ? component.PlayCoroutine(owner) : NothingCoroutine;
}
