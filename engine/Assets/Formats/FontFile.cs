namespace Engine.Formats;

/// <summary>Writes and reads font files. Such a file lists the names of TrueType files in the same folder, one per line.</summary>
/// <remarks>The first TrueType file is the font itself. The others are its fallbacks for characters that it lacks.</remarks>
public static class FontFile
{
    public const string Ending = ".font", FaceEnding = ".ttf";

    public static void Write(Stream stream, IReadOnlyList<string> faces)
    {
        using var writer = new StreamWriter(stream, leaveOpen: true);
        foreach (string face in faces)
            writer.Write(face + "\n");
    }

    public static IReadOnlyList<string> Read(Stream stream)
    {
        using var reader = new StreamReader(stream, leaveOpen: true);
        return reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }
}
