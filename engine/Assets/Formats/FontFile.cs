namespace Engine.Formats;

/// <summary>Names the files of a font, one a line: its own face first, then those asked for characters that it lacks.</summary>
/// <remarks>The faces themselves are ordinary TrueType files in the same folder.</remarks>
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
