using Engine.Formats;

namespace Engine;

/// <param name="data">Callable on a worker.</param>
public sealed class SoundClip(SoundData data) : Asset
{
    public float Seconds => data.Seconds;

    internal SoundData Data => data;
}
