namespace Corvane.Gallery;

/// <summary>Shows icons, symbols and pictures with their names.</summary>
[Template("Gallery/Art/Icons")]
public sealed class IconsPage : Page
{
    /// <summary>The beginnings that the build adds to the names of button symbols and effects.</summary>
    const string GlyphStart = "glyph-", EffectStart = "fx-";

    /// <summary>The width of the page without its margins.</summary>
    const float RowWidth = 1840;

    /// <summary>The horizontal distances between pictures, and between their names.</summary>
    const float Gap = 16, NameGap = 4;

    const float LabelHeight = 22;

    public IconsPage()
    {
        var icons = ContentFiles.Sprites("icons").ToLookup(IsEffect);
        Add("Goods, animals, tools", Shelf(icons[false], 96));
        Add("Symbols on buttons", Shelf(ContentFiles.Sprites("glyphs"), 60));
        // Effects are white and partly transparent, so they need a dark background.
        Add("Effects", new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Mocha, 24) }, new Column { Padding = 16 }],
            Children = [Shelf(icons[true], 96)]
        });
        Add("Buildings, vehicles, people", Shelf(ContentFiles.Sprites("pictures"), 150));
    }

    static bool IsEffect(string name) => name.StartsWith(EffectStart, StringComparison.Ordinal);

    /// <summary>Returns rows of pictures, sorted by name.</summary>
    /// <param name="size">The width and height of each picture.</param>
    static UIComponent Shelf(IEnumerable<string> names, float size)
    {
        float cellWidth = size + Gap;
        // Below each picture is its name, and a space of the same height.
        var shelf = new Panel { With = [new Grid { CellSize = new(cellWidth, size + 2 * LabelHeight), Columns = (int)(RowWidth / cellWidth) }] };
        foreach (string name in names.Order(StringComparer.Ordinal))
            shelf.Object.AddChild(Shown(name, size));
        return shelf;
    }

    static Panel Shown(string name, float size)
    {
        bool isGlyph = name.StartsWith(GlyphStart, StringComparison.Ordinal);
        // In code, glyphs are named without this beginning.
        string nameInCode = isGlyph ? name[GlyphStart.Length..] : name;
        UIComponent picture = isGlyph ? new Glyph(nameInCode, size) { Color = Palette.Cocoa } : Icons.Image(nameInCode, size);
        picture.Rect.Anchor = Anchor.Top;
        var label = new Label
        {
            Text = nameInCode,
            Font = Fonts.Text,
            FontSize = 17,
            MinFontSize = 10,
            Color = IsEffect(name) ? Palette.White : Palette.Mocha,
            Rect = { Anchor = Anchor.Top, Position = new(0, -size), Size = new(size + Gap - NameGap, LabelHeight) },
        };
        return new Panel { Children = [picture, label] };
    }
}
