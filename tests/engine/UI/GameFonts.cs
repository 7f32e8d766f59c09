/*
 * Builds one font face from the files that the Title font list names and makes it the default face
 * for each test class that uses this fixture.
 */
namespace Engine.Tests.UI;

/// <summary>Opens the fonts of the built content, once for all tests.</summary>
public sealed class GameFonts
{
    static readonly Lazy<FontFace> Title = new(() => Open("Title"));

    public GameFonts() => FontFace.Default = Title.Value;

    static FontFace Open(string name)
    {
        var files = Formats.FontFile.Read(File.OpenRead(Path.Combine(Folder, name + Formats.FontFile.Ending)));
        var faces = files.Select(file => new FontFace(File.OpenRead(Path.Combine(Folder, file + Formats.FontFile.FaceEnding)), name: file)).ToArray();
        // The order of the list matters: its first entry leads, the others fill in. An empty list
        // makes this line throw.
        faces[0].Fallbacks = faces[1..];
        return faces[0];
    }

    static string Folder => ContentFolder.Find("content");
}
