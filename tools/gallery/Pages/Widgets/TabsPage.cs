/*
 * Builds a gallery page with three styles of tab bars, each with one tab per page of the shop.
 * Fill adds them; Words has only the bar, while Folders and Window also change some content when
 * the tab changes. A tab carries a key, and the handlers use it to find what to show, so the key
 * given to AddTab and the cast in OnTabChange must agree.
 */
namespace Corvane.Gallery;

public sealed class TabsPage : GamePage
{
    [Template("Gallery/Widgets/Tabs")]
    public static async Task<TabsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("Simple tabs", Line(Words()));
        Add("Above a page, like the tabs of folders", Folders());
        Add("On the left of a window", Window());
    }

    static TabBar Words()
    {
        var bar = new TabBar { With = [new Row { Gap = 10 }] };
        foreach (var page in ShopData.Instance.pages)
            bar.AddTab(page, page.caption);
        // Needs at least three pages in the shop, as the third tab is disabled; Folders needs
        // four.
        bar.GetTab(2).SetDisabled(true);
        bar.SetActiveTab(0);
        return bar;
    }

    static Panel Folders()
    {
        // Gets its data only from OnTabChange below, so it is created before the bar and stays
        // empty until a tab becomes active.
        var list = new SimpleList
        {
            prefab = () => new GoodsCard(),
            With = [new Row { Gap = 18, Align = new(0, .5f) }],
            Rect = { Anchor = Anchor.Fill, Margins = new(26, 0) }
        };
        var page = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Butter, 26) { Line = (Palette.Biscuit, 4) } }],
            Rect = { Anchor = Anchor.FillBottom, Size = new(0, 290) },
            Children = [list],
        };
        // The key is the index of the tab, and each tab shows five items: tab 1, active at the
        // start, skips 5 and shows items 5 to 9. The bar begins at a height of 285 and the page
        // ends at 290, so the tabs overlap its edge by 5. As the later child, the bar lies in
        // front.
        var bar = new TabBar
        {
            tabPrototype = () => new StateTab(),
            reorderTabsOnActivate = true,
            OnTabChange = tab => list.SetData(GameData.All<ItemData>().Skip(5 * (int)tab!.key!).Take(5)),
            Rect = { Anchor = Anchor.FillBottom, Size = new(-60, 84), Position = new(0, 285) },
        };
        int index = 0;
        foreach (var shopPage in ShopData.Instance.pages)
            bar.AddTab(index++, shopPage.caption, shopPage.icon.GetSprite());
        bar.GetTab(3).SetDisabled(true);
        bar.SetActiveTab(1);
        return new() { Rect = { Size = new(1180, 370) }, Children = [page, bar] };
    }

    static Panel Window()
    {
        var title = Lettering.Plain("", 48);
        var bar = new TabBar
        {
            tabPrototype = () => new WindowTab(),
            With = [new Column { Gap = 10 }],
            Rect = { Anchor = Anchor.TopLeft, Position = new(22, -34) }
        };
        foreach (var page in ShopData.Instance.pages)
            bar.AddTab(page, page.caption, page.icon.GetSprite());
        // Set before SetActiveTab, so that the first activation can already fill the empty title.
        // The keys here are the shop pages themselves, not indices.
        bar.OnTabChange = tab => title.Text = ((ShopPageData)tab!.key!).caption.ToString();
        bar.SetActiveTab(0);
        var counter = new NotifyCounter { Rect = { Anchor = Anchor.TopLeft, Position = new(84, -16) } };
        counter.SetCounter(2);
        // As a child of the first tab, the counter moves and disappears with it.
        bar.GetTab(0).Object.AddChild(counter);
        return new()
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Paper, 32) { HasShadow = true } }],
            Rect = { Size = new(1180, 560) },
            Children =
            [
                new Panel
                {
                    // The left margin of 294 leaves room for the column of tabs, and the title
                    // shows inside the rest.
                    With =
                    [
                        new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 28, 6) { HasShadow = false } }
                    ],
                    Rect = { Anchor = Anchor.Fill, Margins = new(294, 20, 22, 24) },
                    Children = [title],
                },
                bar,
            ],
        };
    }
}
