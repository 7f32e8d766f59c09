/*
 * Pages through the model names from ContentFiles, 32 stands at a time. Turn is the only place
 * that fills the shelf: OnStart calls it with 0 for the first page, and the arrow buttons with -1
 * or 1. It replaces all stands and updates the page label.
 */
namespace Corvane.Gallery;

/// <summary>Shows all models, one screen at a time.</summary>
[Template("Gallery/Art/Models")]
public sealed class ModelsPage : PaperPage
{
    const int OnePage = 32;

    readonly IReadOnlyList<string> _models = ContentFiles.Models;
    readonly Panel _shelf = new()
    {
        Rect = { Anchor = Anchor.Fill, Margins = new(30, 30, 30, 90) },
        With = [new Grid { CellSize = new(230, 240), Columns = 8 }]
    };
    readonly Label _place = Lettering.Plain("", 30);
    int _page;

    public ModelsPage()
    {
        var back = new RoundButton(Tone.Sky, "chevronLeft", 32) { Clicked = () => Turn(-1) };
        var next = new RoundButton(Tone.Sky, "chevronRight", 32) { Clicked = () => Turn(1) };
        _place.Rect.PreferredWidth = 260;
        Area.Object.AddChild(_shelf);
        Area.Object.AddChild(new Panel
        {
            Rect = { Anchor = Anchor.Bottom, Position = new(0, 12) },
            With = [new Row { Gap = 24, Align = new(.5f) }],
            Children = [back, _place, next]
        });
    }

    protected override void OnStart() => Turn(0);

    void Turn(int by)
    {
        // Rounds up, so 70 models give (70 + 31) / 32 = 3 pages.
        int pages = (_models.Count + OnePage - 1) / OnePage;
        // Adding pages avoids a negative remainder: from page 0 of 3, -1 gives (0 - 1 + 3) % 3 =
        // 2, the last page.
        _page = (_page + by + pages) % pages;
        _place.Text = $"{_page + 1} of {pages}";
        _shelf.Object.DestroyChildren();
        foreach (string model in _models.Skip(_page * OnePage).Take(OnePage))
            _shelf.Object.AddChild(new ModelStand(model));
    }
}
