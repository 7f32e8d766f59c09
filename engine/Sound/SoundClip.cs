using Engine.Formats;

namespace Engine;

/// <summary>A recorded sound. Can be created on any thread.</summary>
public sealed class SoundClip(SoundData data) : Asset
{
    public float Seconds => data.Seconds;

    internal SoundData Data => data;
}
