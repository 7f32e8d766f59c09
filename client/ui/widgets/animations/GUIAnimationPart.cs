namespace Corvane.Gui;

/// <summary>Describes one animation on the timeline of a <see cref="GUIAnimation"/>: what is animated, when and how.</summary>
/// <remarks>Movements and clips can't be played yet. They only take up their time on the timeline.</remarks>
/// <param name="type">How the target is animated. Values that belong to another type are ignored.</param>
/// <param name="time">The start on the timeline, in seconds.</param>
/// <param name="duration">The duration of a movement, in seconds. Clips and components have their own.</param>
/// <param name="ease">The easing curve of a movement.</param>
/// <param name="offsetDelta">How far a movement shifts the target.</param>
/// <param name="alpha">The opacity of the target after a movement, from 0 to 1.</param>
public sealed record GUIAnimationPart(
    GUIAnimationPart.Type type, float time = 0, float duration = 0, SceneObject? target = null, Clip? clip = null,
    EaseType ease = EaseType.Linear, Vector2 offsetDelta = default, float alpha = 0) : IGuiAnimation
{
    /// <summary>The ways to animate an object: with a movement (<c>Simple</c>), with a clip, or with its own <see cref="IGuiAnimation"/> component.</summary>
    public enum Type { Simple, Clip, AnimationComponent }

    /// <summary>A coroutine that has already ended, for animations that can't be played. All callers share it.</summary>
    public static IEnumerator<Wait> NothingCoroutine { get; } = new List<Wait>().GetEnumerator();

    public float duration
    {
        get => type switch
        {
            Type.Simple => field,
            Type.Clip => clip?.Seconds ?? 0,
            _ => Component?.duration ?? 0,
        };
        init;
    } = duration;

    IGuiAnimation? Component => type == Type.AnimationComponent ? target.Alive()?.Get<IGuiAnimation>() : null;

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => Component?.PlayCoroutine(owner) ?? NothingCoroutine;
}
