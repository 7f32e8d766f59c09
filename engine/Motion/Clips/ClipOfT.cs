namespace Engine;

/// <summary>An animation that is written in code for a component class. It plays on the component of type T on the animator's object.</summary>
/// <example><code>
/// static readonly Clip&lt;Mill&gt; Spin = new(2, (mill, t) => mill._sails.Angles = new(0, 0, 360 * t)) { Events = [(.5f, mill => mill.Creak())] };
/// </code></example>
/// <remarks>
/// While the object isn't visible, the pose is computed only when the animator starts and when it leaves the state.
/// Events are always raised; see <see cref="Animator"/>.
/// </remarks>
public sealed class Clip<T> : Clip where T : Component
{
    readonly Action<T, float>? _pose;
    (float At, Action<T> Call)[] _events = [];

    /// <param name="seconds">The duration of the clip.</param>
    /// <param name="pose">Called with the component and the progress from 0 to 1. Use a static lambda, because all objects share the clip.</param>
    public Clip(float seconds, Action<T, float>? pose = null) : base(seconds) => _pose = pose;

    /// <summary>The events of the clip, each with its time in seconds from the start and the method to call.</summary>
    public IReadOnlyList<(float At, Action<T> Call)> Events
    {
        get => _events;
        init => _events = [.. value.OrderBy(item => item.At)];
    }

    internal override int EventCount => _events.Length;

    /// <summary>Returns the time of an event in seconds. An event that lies after the end of the clip is raised at the end.</summary>
    internal override float EventTime(int index) => Math.Min(_events[index].At, Seconds);

    internal override void Raise(SceneObject on, int index, Action<string>? named)
    {
        Guard.Run(_events[index].Call, PlayerOn(on));
    }

    internal override void Show(SceneObject on, float moment, ModelPose? pose, float weight)
    {
        _pose?.Invoke(PlayerOn(on), moment);
    }

    static T PlayerOn(SceneObject on) =>
        on.Get<T>() ?? throw new InvalidOperationException($"{on.Name} plays a clip for {typeof(T).Name}, but has no such component.");
}
