namespace Corvane.Gallery;

/// <summary>Every icon, sign and picture by name.</summary>
[Template("Gallery/Art/Icons")]
public sealed class IconsPage : Page
{
    public IconsPage()
    {
        var icons = ContentFiles.Sprites("icons").ToLookup(name => name.StartsWith("glyph-", StringComparison.Ordinal));
        Add("Goods, animals, tools", Shelf(icons[false], 96));
        Add("Signs on buttons", Shelf(icons[true], 60));
        Add("Buildings, vehicles, people", Shelf(ContentFiles.Sprites("pictures"), 150));
    }

    static UIComponent Shelf(IEnumerable<string> names, float size)
    {
        float cell = size + 16;
        var shelf = new Panel { With = [new Grid { CellSize = new(cell, cell + 22), Columns = (int)(1840 / cell) }] };
        foreach (string name in names.Order(StringComparer.Ordinal))
            shelf.Object.AddChild(Shown(name, size));
        return shelf;
    }

    static Panel Shown(string name, float size)
    {
        const string sign = "glyph-";
        bool isSign = name.StartsWith(sign, StringComparison.Ordinal);
        UIComponent picture = isSign ? new Glyph(name[sign.Length..], size) { Color = Palette.Cocoa } : Icons.Image(name, size);
        picture.Rect.Anchor = Anchor.Top;
        var label = new Label
        {
            Text = isSign ? name[sign.Length..] : name,
            Font = Fonts.Text,
            FontSize = 17,
            MinFontSize = 10,
            Color = Palette.Mocha,
            Rect = { Anchor = Anchor.Bottom, Size = new(size + 12, 22) },
        };
        return new Panel { Children = [picture, label] };
    }
}
