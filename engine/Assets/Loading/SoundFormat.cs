/*
 * Wraps decoded sound data, which DecodedFiles may share between loads, in a new clip.
 */
using Engine.Formats;

namespace Engine;

sealed class SoundFormat() : AssetFormat(SoundFile.Ending, typeof(SoundClip))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream) =>
        [new SoundClip(DecodedFiles.Read(stream, SoundFile.Read)) { Name = file.Name }];
}
