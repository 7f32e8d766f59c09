namespace Engine;

/// <summary>A clip written in code for one class: a pose for each moment, and calls at fixed moments. It plays on the T of the animator's own object.</summary>
/// <example><code>
/// static readonly Clip&lt;Mill&gt; Spin = new(2, (mill, t) => mill._sails.Angles = new(0, 0, 360 * t)) { Events = [(.5f, mill => mill.Creak())] };
/// </code></example>
/// <remarks>The pose is asked for only while something of the object is visible, and once when its state is left. Events don't depend on that: see <see cref="Animator"/>.</remarks>
public sealed class Clip<T> : Clip where T : Component
{
    readonly Action<T, float>? _pose;
    (float At, Action<T> Call)[] _events = [];

    /// <param name="seconds">Length.</param>
    /// <param name="pose">Gets the component that plays and the moment from 0 to 1. Use a static lambda: it is shared.</param>
    public Clip(float seconds, Action<T, float>? pose = null) : base(seconds) => _pose = pose;

    /// <summary>Seconds from the start, and what to call then.</summary>
    public IReadOnlyList<(float At, Action<T> Call)> Events
    {
        get => _events;
        init => _events = [.. value.OrderBy(item => item.At)];
    }

    internal override int EventCount => _events.Length;

    /// <summary>One beyond the end comes with the end.</summary>
    internal override float EventTime(int index) => Math.Min(_events[index].At, Seconds);

    internal override void Raise(SceneObject on, int index, Action<string>? named)
    {
        Guard.Run(_events[index].Call, PlayerOn(on));
    }

    internal override void Show(SceneObject on, float moment, ModelPose? pose, float weight)
    {
        _pose?.Invoke(PlayerOn(on), moment);
    }

    static T PlayerOn(SceneObject on) => on.Get<T>() ?? throw new InvalidOperationException($"{on.Name} plays a clip for {typeof(T).Name}, but has none.");
}
