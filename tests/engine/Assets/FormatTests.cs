/*
 * Checks that models, sounds and atlases survive being written and read again, and that damaged
 * data is refused. Most checks go through Copy, which sends a value through a stream in memory.
 * Values that a format may round are compared with a tolerance, the others exactly.
 */
using Engine.Formats;

namespace Engine.Tests;

public class FormatTests
{
    [Fact]
    public void ModelFileMergesEqualVerticesAndKeepsTheRest()
    {
        // A square of two triangles that don't share any vertices.
        Vector3[] corners = [new(-1, 0, 2), new(1, 0, 2), new(1, 3, 2), new(-1, 0, 2), new(1, 3, 2), new(-1, 3, 2)];
        var color = Color.Hex(0xE8703A);
        var square = new MeshData(corners, [.. corners.Select(_ => -Vector3.UnitZ)], [.. corners.Select(_ => color)], [0, 1, 2, 3, 4, 5])
        {
            UV = [.. corners.Select(corner => new Vector2(corner.X, .5f))],
        };
        var half = new PartPose(new(0, .5f, 0), Quaternion.CreateFromYawPitchRoll(1, 0, 0), Vector3.One);
        // The body uses the square only as its far mesh and the head as its normal one. After
        // reading, both must be the same object, so a shared mesh isn't duplicated.
        var model = new ModelData(
            [new("body", -1, default, null, square), new("head", 0, new(0, 1, 0), square, null)],
            [new("nod", 1.5f, true, [new(1, [PartPose.Rest, half, PartPose.Rest])], [(.75f, "down")])]);

        var read = Copy(model, ModelFile.Write, ModelFile.Read);

        var mesh = read.Parts[1].Mesh!;
        // Corners 0 and 3 are equal, as are 2 and 4, so 4 of the 6 vertices remain.
        Assert.Equal(4, mesh.Positions.Length);
        Assert.Equal(mesh.Positions.Select(position => new Vector2(position.X, .5f)), mesh.UV!);
        Assert.Same(mesh, read.Parts[0].FarMesh);
        // Merging may reorder the vertices, so each corner is looked up through the triangle list.
        // Normals may lose more precision than positions.
        for (int i = 0; i < 6; i++)
        {
            Assert.True(Vector3.Distance(corners[i], mesh.Positions[mesh.Triangles[i]]) < 1e-4f);
            Assert.True(Vector3.Distance(-Vector3.UnitZ, mesh.Normals[mesh.Triangles[i]]) < .02f);
        }
        Assert.Equal(color, mesh.Colors[0]);
        // The bounds include the shift of the head: the square's highest corner (1, 3, 2) moves up
        // by 1.
        Assert.Equal(new Vector3(1, 4, 2), read.Bounds.Max);
        var nod = Assert.Single(read.Movements);
        Assert.Equal((.75f, "down"), Assert.Single(nod.Events));
        // At takes a fraction of the movement, not seconds. The three poses lie at 0, .5 and 1, so
        // .25 is halfway between no shift and .5, which gives .25.
        Assert.Equal(half.Turn.Y, nod.Tracks[0].At(.5f).Turn.Y, 4);
        Assert.Equal(.25f, nod.Tracks[0].At(.25f).Shift.Y, 3);
        Assert.Equal(0, nod.Tracks[0].At(1).Turn.Y, 4);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void SoundFileLosesHardlyAnyQuality(int channels)
    {
        // The format divides sounds into frames, and frames into slices. This sound needs a second frame, and its last slice isn't full.
        var samples = new short[6007 * channels];
        // The samples of the channels alternate. Dividing i by the channel count as integers gives
        // both channels the same moment, and the remainder makes the second one quieter, at .3 of
        // the volume.
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (short)(12000 * Math.Sin(i / channels * .05) * (i % channels == 0 ? 1 : .3));

        var read = Copy(new SoundData(samples, channels, 44100), SoundFile.Write, SoundFile.Read);

        Assert.Equal((samples.Length, channels, 44100), (read.Samples.Length, read.Channels, read.Rate));
        double noise = samples.Zip(read.Samples, (a, b) => Math.Pow(a - b, 2)).Average();
        double signal = samples.Average(a => Math.Pow(a, 2));
        // More than 35 decibels means that the signal has over 3000 times the power of the noise.
        Assert.True(10 * Math.Log10(signal / noise) > 35, "The noise is too loud.");
    }

    [Fact]
    public void SpriteNamesAreReadWithoutThePicturesOfAnAtlas()
    {
        // The page is just three bytes and no real picture, so this only works if pages are kept
        // as they are and never decoded.
        var atlas = new AtlasData([[1, 2, 3]], [new("wheat", 0, new(4, 8, 16, 32), new(.5f, 0), new(1, 2, 3, 4), 50)]);
        using var stream = new MemoryStream();
        AtlasFile.Write(stream, atlas);
        stream.Position = 0;
        Assert.Equal(["wheat"], AtlasFile.ReadNames(stream));

        var read = Copy(atlas, AtlasFile.Write, AtlasFile.Read);
        Assert.Equal(atlas.Sprites, read.Sprites);
        Assert.Equal(atlas.Pages[0], read.Pages[0]);
    }

    [Fact]
    public void DamagedFilesAreRefused()
    {
        var nothing = new MemoryStream(new byte[64]);
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(nothing));
        // Each reader moves the stream on. Without going back to the start, the next one might
        // fail only because no data is left.
        nothing.Position = 0;
        Assert.Throws<InvalidDataException>(() => SoundFile.Read(nothing));
        nothing.Position = 0;
        Assert.Throws<InvalidDataException>(() => AtlasFile.Read(nothing));
    }

    /// <summary>
    /// Writes the value, rewinds the stream and reads it back. The write function must leave the
    /// stream open.
    /// </summary>
    static T Copy<T>(T value, Action<Stream, T> write, Func<Stream, T> read)
    {
        using var stream = new MemoryStream();
        write(stream, value);
        stream.Position = 0;
        return read(stream);
    }
}
