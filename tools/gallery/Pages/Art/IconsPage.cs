namespace Corvane.Gallery;

/// <summary>Shows icons, symbols and pictures with their names.</summary>
[Template("Gallery/Art/Icons")]
public sealed class IconsPage : Page
{
    const string Sign = "glyph-";
    const float LabelHeight = 22;

    public IconsPage()
    {
        var icons = ContentFiles.Sprites("icons").ToLookup(name => name[..(name.IndexOf('-') + 1)]);
        Add("Goods, animals, tools", Shelf(icons[""], 96));
        Add("Symbols on buttons", Shelf(ContentFiles.Sprites("glyphs"), 60));
        // Effects are white and partly transparent, so they need a dark background.
        Add("Effects", new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Mocha, 24) }, new Column { Padding = 16 }],
            Children = [Shelf(icons["fx-"], 96)]
        });
        Add("Buildings, vehicles, people", Shelf(ContentFiles.Sprites("pictures"), 150));
    }

    static UIComponent Shelf(IEnumerable<string> names, float size)
    {
        float cell = size + 16;
        var shelf = new Panel { With = [new Grid { CellSize = new(cell, size + 2 * LabelHeight), Columns = (int)(1840 / cell) }] };
        foreach (string name in names.Order(StringComparer.Ordinal))
            shelf.Object.AddChild(Shown(name, size));
        return shelf;
    }

    static Panel Shown(string name, float size)
    {
        bool isSign = name.StartsWith(Sign, StringComparison.Ordinal);
        UIComponent picture = isSign ? new Glyph(name[Sign.Length..], size) { Color = Palette.Cocoa } : Icons.Image(name, size);
        picture.Rect.Anchor = Anchor.Top;
        var label = new Label
        {
            Text = isSign ? name[Sign.Length..] : name,
            Font = Fonts.Text,
            FontSize = 17,
            MinFontSize = 10,
            Color = name.StartsWith("fx-", StringComparison.Ordinal) ? Palette.White : Palette.Mocha,
            Rect = { Anchor = Anchor.Top, Position = new(0, -size), Size = new(size + 12, LabelHeight) },
        };
        return new Panel { Children = [picture, label] };
    }
}
