using System.Collections.Concurrent;
using System.Globalization;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Icons;

/// <summary>Draws the icons of game items as stickers, the white symbols of buttons, and the pictures of particles.</summary>
sealed class IconStep : IBakeStep
{
    const int Side = 256, GlyphSide = 128;
    const string GlyphStart = "glyph-";

    public string Name => "icons";
    public IReadOnlyList<string> Code => ["tools/bake/Icons"];
    public IReadOnlyList<string> Inputs => ["content/icons", "tools/bake/package-lock.json"];
    public int Effort => 9;

    public void Run(StepOutput output)
    {
        var emojis = new Lazy<IconSet>(() => new(output.Package("@iconify-json/noto/icons.json")));
        var signs = new Lazy<IconSet>(() => new(output.Package("@iconify-json/fluent/icons.json")));
        var pictures = new ConcurrentBag<(string, int, byte[])>();

        string folder = output.Source("content/icons"), glyphs = Path.Combine(folder, "glyphs.txt");
        var recipes = new IconRecipes(folder, emojis, output.Report);
        Parallel.ForEach(recipes.Read(Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).Where(list => list != glyphs)), icon =>
        {
            int side = icon.Name.EndsWith("Large", StringComparison.Ordinal) ? 2 * Side : Side;
            pictures.Add((icon.Name, side, output.Cached($"{side} {string.Join('\n', icon.Layers)}", () => Encode(Painter.Sticker(icon.Layers, side)))));
        });

        Parallel.ForEach(TextTable.Read(glyphs), line =>
        {
            // A line contains the icon's name, the symbol and, optionally, how much wider the symbol's lines become on each side.
            var (name, sign) = (line.Words[0], line.Words[1]);
            float bolder = line.Words.Length > 2 ? float.Parse(line.Words[2], CultureInfo.InvariantCulture) : 0;
            if (signs.Value.Svg(sign + "-24-filled") is not { } svg)
                output.Report.Error(line.Source, $"There is no symbol with the name '{sign}'.");
            else
                pictures.Add((GlyphStart + name, GlyphSide, output.Cached($"{bolder} {svg}", () => Encode(Painter.Glyph(svg, GlyphSide, bolder)))));
        });

        // Pictures of particles, such as smoke, sparks and confetti, are mostly white, so that the game can colour them.
        Parallel.ForEach(Directory.EnumerateFiles(Path.Combine(folder, "effects")), path =>
        {
            string svg = File.ReadAllText(path);
            int side = path.EndsWith("rays.svg") ? 4 * GlyphSide : GlyphSide;
            pictures.Add(("fx-" + Path.GetFileNameWithoutExtension(path), side, output.Cached($"{side} {svg}", () => Encode(Painter.Glyph(svg, side, 0)))));
        });

        // The symbols of buttons go into one atlas, all other pictures into the other.
        foreach (var atlas in pictures.GroupBy(picture => picture.Item1.StartsWith(GlyphStart, StringComparison.Ordinal) ? "glyphs" : "icons"))
            output.Write(atlas.Key + AtlasFile.Ending, stream => AtlasFile.Write(stream, AtlasMaker.Make(output, atlas)));
    }

    static byte[] Encode(SKImage image)
    {
        using (image)
        using (var data = image.Encode(SKEncodedImageFormat.Png, 100))
            return data.ToArray();
    }
}
