using Engine.Formats;

namespace Engine;

/// <summary>A recorded sound. May be made on a worker.</summary>
public sealed class SoundClip(SoundData data) : Asset
{
    public float Seconds => data.Seconds;

    internal SoundData Data => data;
}
