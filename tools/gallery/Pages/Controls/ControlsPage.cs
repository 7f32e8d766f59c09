/*
 * Fills a page with working samples of switches, text fields, scrolling lists and selectable
 * tiles, all from the constructor and without starting the sample game. Goods and Texts build
 * different contents and pass them to List, which puts them into a vertical scroll view, while
 * Tiles builds a horizontal one itself. The tiles share one list, through which a click on one
 * clears the others.
 */
namespace Corvane.Gallery;

[Template("Gallery/Controls/Switches, lists")]
public sealed class ControlsPage : Page
{
    public ControlsPage()
    {
        Add("Switches", Line(new Switch(), new Switch { IsOn = true }));
        Add("Text", Line(new TextField("Name of your town"), new TextField("Search", "search"), new TextField("") { Text = "Riverside" }));
        Add("Lists: drag them, or turn the wheel", Line(Goods(), Texts()));
        Add("A row of tiles", Tiles());
    }

    static UIComponent Goods()
    {
        var rows = new Panel { With = [new Column { Gap = 12, Padding = 12, Stretches = true }] };
        foreach (string good in (string[])["wheat", "corn", "carrot", "bread", "cheese", "milk", "egg", "honey"])
            rows.Object.AddChild(new ListRow(good, good, Lettering.Plain("In the barn: 12", 25, Palette.Mocha), new BlockButton(Tone.Sky, "Show")));
        return List(rows, 660, 330);
    }

    static UIComponent Texts()
    {
        var text = Lettering.Sentence(
            string.Join(" ", Enumerable.Repeat("The baker needs flour, and flour needs wheat, and wheat needs sun and a little patience.", 12)));
        return List(new Panel { With = [new Column { Padding = 24, Stretches = true }], Children = [text] }, 500, 330);
    }

    static UIComponent Tiles()
    {
        var row = new Panel { With = [new Row { Gap = 18, Padding = new(24, 30) }] };
        var tiles = new List<ItemTile>();
        foreach (string crop in
            (string[])["wheat", "corn", "carrot", "beet", "strawberry", "tomato", "potato", "cotton", "pumpkin", "sunflower", "cabbage", "hotPepper"])
        {
            var tile = new ItemTile(crop) { Time = "10m", Count = "3" };
            // The handler reads the list when the click comes, so even the first tile reaches
            // those added after it. A click on the third sets IsChosen to true there and to false
            // on the other eleven.
            tile.Clicked = () => tiles.ForEach(other => other.IsChosen = other == tile);
            tiles.Add(tile);
            row.Object.AddChild(tile);
        }
        var list = new ScrollView { Horizontal = true, With = [new TouchArea()], Content = row.Rect, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        return new Panel { With = [new ShapeImage { Shape = WellShape.Butter }], Rect = { Size = new(1200, 230) }, Children = [list] };
    }

    /// <summary>
    /// The content panel is not among the children listed here; the scroll view gets it only
    /// through the rect in Content.
    /// </summary>
    static UIComponent List(Panel content, float width, float height) => new Panel
    {
        With = [new ShapeImage { Shape = WellShape.Butter }],
        Rect = { Size = new(width, height) },
        Children =
        [
            new ScrollView { Vertical = true, With = [new TouchArea()], Content = content.Rect, Rect = { Anchor = Anchor.Fill, Margins = new(0, 4, 0, 0) } }
        ],
    };
}
