namespace Engine.Formats;

/// <summary>Writes and reads atlas files. The list of sprites comes first, so that their names can be read without the pictures.</summary>
public static class AtlasFile
{
    public const string Ending = ".atlas";
    const uint Mark = 0x314C5441; // The letters "ATL1". Increase the digit when the file format changes.

    public static void Write(Stream stream, AtlasData atlas)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Mark);
        writer.Write7BitEncodedInt(atlas.Sprites.Count);
        foreach (var sprite in atlas.Sprites)
        {
            writer.Write(sprite.Name);
            writer.Write((byte)sprite.Page);
            foreach (float value in (ReadOnlySpan<float>)
                [
                    sprite.Pixels.X, sprite.Pixels.Y, sprite.Pixels.Width, sprite.Pixels.Height, sprite.Pivot.X, sprite.Pivot.Y,
                    sprite.Border.Left, sprite.Border.Top, sprite.Border.Right, sprite.Border.Bottom, sprite.PixelsPerUnit,
                ])
                writer.Write(value);
        }
        writer.Write7BitEncodedInt(atlas.Pages.Count);
        foreach (byte[] page in atlas.Pages)
        {
            writer.Write(page.Length);
            writer.Write(page);
        }
    }

    /// <summary>Reads an atlas file. Throws an <see cref="InvalidDataException"/> if the file isn't an atlas or has an unknown version.</summary>
    public static AtlasData Read(Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        var sprites = ReadSprites(reader);
        var pages = new byte[reader.Read7BitEncodedInt()][];
        for (int i = 0; i < pages.Length; i++)
        {
            int length = reader.ReadInt32();
            pages[i] = reader.ReadBytes(length);
            if (pages[i].Length < length)
                throw new EndOfStreamException("The atlas file is incomplete.");
        }
        return new(pages, sprites);
    }

    /// <summary>Reads only the names of the sprites.</summary>
    public static IReadOnlyList<string> ReadNames(Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        return [.. ReadSprites(reader).Select(sprite => sprite.Name)];
    }

    static AtlasSprite[] ReadSprites(BinaryReader reader)
    {
        if (reader.ReadUInt32() != Mark)
            throw new InvalidDataException("The file isn't an atlas, or it has an unknown version.");
        var sprites = new AtlasSprite[reader.Read7BitEncodedInt()];
        for (int i = 0; i < sprites.Length; i++)
        {
            string name = reader.ReadString();
            int page = reader.ReadByte();
            float Next() => reader.ReadSingle();
            sprites[i] = new(name, page, new(Next(), Next(), Next(), Next()), new(Next(), Next()), new(Next(), Next(), Next(), Next()), Next());
        }
        return sprites;
    }
}
