using Engine.Formats;

namespace Corvane.Bake.Fonts;

/// <summary>Creates the game's two fonts from typefaces in the installed packages.</summary>
sealed class FontStep : IBakeStep
{
    public string Name => "fonts";
    public IReadOnlyList<string> Code => ["tools/bake/Fonts"];
    public IReadOnlyList<string> Inputs => ["tools/bake/package-lock.json"];

    /// <summary>The typefaces for characters that the main typeface lacks. The game's <c>Fonts.Prefer</c> changes their order for each language.</summary>
    /// <remarks>Jua looks friendlier than Noto, but has fewer Korean syllables.</remarks>
    static readonly string[] EastAsian =
    [
        "m-plus-rounded-1c/900Black/MPLUSRounded1c_900Black",
        "jua/400Regular/Jua_400Regular",
        "noto-sans-sc/900Black/NotoSansSC_900Black",
        "noto-sans-kr/700Bold/NotoSansKR_700Bold",
    ];

    public void Run(StepOutput output)
    {
        foreach (var (font, face) in new[] { ("Title", "nunito/900Black/Nunito_900Black"), ("Text", "nunito/700Bold/Nunito_700Bold") })
        {
            Copy(output, face);
            output.Write(font + FontFile.Ending, stream => FontFile.Write(stream, [.. EastAsian.Prepend(face).Select(Path.GetFileName)!]));
        }
        foreach (string face in EastAsian)
            Copy(output, face);
    }

    static void Copy(StepOutput output, string face) =>
        output.Write(Path.GetFileName(face) + FontFile.FaceEnding, File.ReadAllBytes(output.Package($"@expo-google-fonts/{face}{FontFile.FaceEnding}")));
}
