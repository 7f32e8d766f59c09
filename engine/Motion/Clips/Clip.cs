namespace Engine;

/// <summary>A movement of fixed length. Shared by all that play it.</summary>
public abstract class Clip : Asset
{
    private protected Clip(float seconds) => Seconds = seconds;

    public float Seconds { get; }

    internal abstract int EventCount { get; }

    /// <summary>Seconds from the start; later events have higher indices.</summary>
    internal abstract float EventTime(int index);

    /// <param name="on">The object that plays.</param>
    /// <param name="index">Which event.</param>
    /// <param name="named">Gets events that have only a name.</param>
    internal abstract void Raise(SceneObject on, int index, Action<string>? named);

    /// <summary>Brings the object to the moment, from 0 to 1. Clips of models write into the pose instead, which mixes several.</summary>
    /// <param name="on">The object that plays.</param>
    /// <param name="moment">Share of the clip's length.</param>
    /// <param name="pose">Null where there is no model.</param>
    /// <param name="weight">Against other movements in the pose.</param>
    internal abstract void Show(SceneObject on, float moment, ModelPose? pose, float weight);
}
