/*
 * Builds a gallery page with one example for each kind of list, mostly filled with cards of the
 * game's items. Create waits for the sample game to start before it constructs the page, and Fill
 * then adds the sections. Most helpers return a finished component, but AddEntrance adds its
 * section itself.
 */
using System.Globalization;

namespace Corvane.Gallery;

public sealed class ListsPage : GamePage
{
    [Template("Gallery/Widgets/Lists")]
    public static async Task<ListsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        // Must not be empty, because the long list takes the remainder by its length. The
        // remainder repeats the items: with 30 of them, card 30 shows item 0 again.
        var all = GameData.All<ItemData>().ToArray();
        Add("One element is selected", Choice());
        Add("A list with four fixed cards, three of them in use", Places());
        AddEntrance();
        Add("1,000 cards, but only the visible ones exist",
            new GoodsList([.. Enumerable.Range(0, 1000).Select(i => all[i % all.Length])]) { Rect = { Size = new(1420, 260) } });
        Add("Pages: drag them, or click a dot or an arrow", Pages());
        Add("CsvReader: reads a table from a spreadsheet", FromTable());
    }

    static SimpleSelectableList Choice()
    {
        var list = new SimpleSelectableList { prefab = () => new GoodsCard(), With = [new Row { Gap = 18 }] };
        // The data comes first, so that index 1, the second of the six items, exists when it is
        // selected.
        list.SetData(GameData.All<ItemData>().Take(6));
        list.SetSelected(1);
        return list;
    }

    static FixedLengthList Places()
    {
        // The four cards are created here, while the data has only the items 6 to 8.
        var list = new FixedLengthList { With = [new Row { Gap = 18 }], Children = [new GoodsCard(), new GoodsCard(), new GoodsCard(), new GoodsCard()] };
        list.SetData(GameData.All<ItemData>().Skip(6).Take(3));
        return list;
    }

    void AddEntrance()
    {
        var list = new SimpleList<GoodsCard, ItemData>(
            () => new() { With = [new AnimatedLayoutElement { animationDirection = new(0, -80) }] },
            () => new Panel
            {
                With = [new ShapeImage { Shape = new PlateShape(Palette.Biscuit, 2) }, new AnimatedLayoutElement()],
                Rect = { Size = new(4, 120) }
            })
        {
            container = new Panel { With = [new Row { Gap = 18, Align = new(0, .5f) }], Rect = { Size = new(1220, 230) } },
        };
        // Shared by all calls of ShowNext, which adds 5 before it skips. The call at the end of
        // the method therefore shows items 10 to 14, and the first click shows 15 to 19.
        int first = 5;
        void ShowNext() => list.SetData(GameData.All<ItemData>().Skip(first += 5).Take(5), animate: true);

        Add("Elements appear one after the other", Line(new RoundButton(Tone.Sky, "chevronRight", 42) { Clicked = ShowNext }, list.container));
        ShowNext();
    }

    static UIComponent FromTable()
    {
        // The first line names the columns, which are the keys used on each row below. The quotes
        // keep the comma of 2,5 inside one value instead of starting a new column.
        const string Table = "icon,amount,unit\nwheat,12,sacks\nmilk,\"2,5\",litres\nbread,4,loaves";
        var text = Lettering.Sentence(Table, 26);
        text.Rect.PreferredWidth = 260;
        // The invariant culture keeps the text independent of the regional settings of the
        // computer.
        return Line([text, .. CsvReader.Read(Table).Select(row => Line(
            Icons.Image($"{row["icon"]}", 100),
            Lettering.Plain(string.Create(CultureInfo.InvariantCulture, $"{row["amount"]} {row["unit"]}"), 30)))]);
    }

    static Panel Pages()
    {
        // Created before the list, which takes it in its constructor, and placed below the list as
        // the last child.
        var dots = new DotScrollbar();
        var list = new SwipeList(() => new OfferPage(), dots);
        list.SetData(GameData.All<ItemData>().Skip(20).Take(5));
        // Makes an arrow that first tries a swipe of one page. Only if that returns false does the
        // list scroll to the index in beyond, so the right arrow then goes to index 0.
        RoundButton Arrow(string glyph, Func<bool> swipe, int beyond) => new(Tone.Sky, glyph, 42)
        {
            Clicked = () =>
            {
                if (!swipe())
                    list.SmoothScrollTo(beyond);
            },
        };
        return new()
        {
            With = [new Column { Gap = 10, Align = new(.5f) }],
            Children =
            [
                new Panel
                {
                    With = [new Row { Gap = 24, Align = new(.5f) }],
                    Children = [Arrow("chevronLeft", list.SwipeLeft, -1), list, Arrow("chevronRight", list.SwipeRight, 0)]
                },
                dots,
            ],
        };
    }
}
