namespace Engine;

/// <summary>An animation with a fixed duration. All objects that play it share one instance.</summary>
public abstract class Clip : Asset
{
    private protected Clip(float seconds) => Seconds = seconds;

    public float Seconds { get; }

    internal abstract int EventCount { get; }

    /// <summary>Returns the time of an event, in seconds from the start. Events are sorted by time.</summary>
    internal abstract float EventTime(int index);

    /// <summary>Calls the handler of an event.</summary>
    /// <param name="on">The object that plays the clip.</param>
    /// <param name="index">The index of the event.</param>
    /// <param name="named">Called with the name of the event if the clip has no handler of its own.</param>
    internal abstract void Raise(SceneObject on, int index, Action<string>? named);

    /// <summary>Shows a moment of the clip. Clips of models only add their movement to <paramref name="pose"/>, because several can play at once.</summary>
    /// <param name="on">The object that plays the clip.</param>
    /// <param name="moment">The progress in the clip, from 0 to 1.</param>
    /// <param name="pose">The pose of the object's model, or null if it has none.</param>
    /// <param name="weight">The weight of this clip compared with others in the same pose.</param>
    internal abstract void Show(SceneObject on, float moment, ModelPose? pose, float weight);
}
