/*
 * Shows a shop window with tabs and product cards, and a popup that lists missing materials. The
 * constructor stacks background, window, veil and popup, then fills the window and the popup. The
 * price button of each card calls ShowPopup, which switches on the veil and the popup together;
 * ClosePopup switches both off once the popup has finished closing. Closing the window only hides
 * it for a moment, because Reopen brings it back. The tabs change their own highlight and leave
 * the cards as they are.
 */
namespace Corvane.Gallery;

/// <summary>Shows a window with an awning, and a popup in front of it.</summary>
[Template("Gallery/UI kit/Windows")]
public sealed class WindowPage : PaperPage
{
    static readonly (string Icon, string Name, string Price)[] Goods =
    [
        ("rayHouse1", "Sky Cottage", "1,200"),
        ("milkFactory", "Creamery", "8,500"),
        ("appleTree", "Apple Tree", "350"),
        ("cowshed", "Cowshed", "150"),
        ("lilyHouse1", "Rose Cottage", "1,600"),
        ("feedMill", "Feed Mill", "100"),
        ("avaniHouse1", "Honey Cottage", "36,000"),
        ("starGazebo", "Star Gazebo", "310"),
    ];

    readonly StallWindow _window = new("Shop", StallWindow.Shop);
    /// <summary>
    /// Starts inactive like the popup. The two are switched together, so that the window is dimmed
    /// exactly while the popup is there.
    /// </summary>
    readonly Image _veil = new() { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };
    readonly Popup _popup = new("Almost there!", 860, 640) { Object = { Active = false } };

    public WindowPage()
    {
        // The order of these four calls is the order of the layers: the veil must come after the
        // window to dim it, and before the popup so as not to cover it.
        Area.Object.AddChild(new Image { Color = Color.Hex(0x7FAE5B), Rect = { Anchor = Anchor.Fill, Margins = 0 } });
        Area.Object.AddChild(_window);
        Area.Object.AddChild(_veil);
        Area.Object.AddChild(_popup);
        _window.Rect.Position = new(0, -46);
        // Closing takes a plain callback, so the task is started here and not awaited.
        _window.Closing = () => Reopen().Forget();
        FillWindow();
        FillPopup();
    }

    public void ShowPopup()
    {
        // The objects become active before Open is called, since the popup begins inactive.
        _veil.Object.Active = _popup.Object.Active = true;
        _popup.Open();
    }

    async Task Reopen()
    {
        // Waits for the closing movement to end and then .3 seconds more, so that the window is
        // seen to go before it returns.
        await _window.Close().Ended;
        await Wait.RealSeconds(.3f);
        _window.Open();
    }

    void FillWindow()
    {
        var cards = new Panel { With = [new Grid { CellSize = new(300, 346), Gap = new(22, 16), Align = new(.5f, 1), Padding = new(20, 24) }] };
        foreach (var (icon, name, price) in Goods)
            cards.Object.AddChild(Card(icon, name, price));
        var pane = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 28, 6) { HasShadow = false } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(294, 4, 22, 24) },
            Children =
            [
                new ScrollView { Vertical = true, With = [new TouchArea()], Content = cards.Rect, Rect = { Anchor = Anchor.Fill, Margins = new(4, 0, 4, 6) } }
            ],
        };
        _window.Content.Object.AddChild(pane);
        AddTabs();
    }

    void AddTabs()
    {
        // The click handlers of all tabs share this list. They read it when clicked, so even the
        // first tab knows those added after it.
        var tabs = new List<SideTab>();
        foreach (var (icon, text) in new[]
        {
            ("confetti", "New"), ("farmHouse1", "Houses"), ("bakery", "Factories"),
            ("farmBarn", "Farm"), ("appleTree", "Gardens"), ("toolBox", "Materials")
        })
        {
            // The count is read before the tab is added, so it is the tab's index: the first is
            // chosen, and the tabs sit at -10, -134, -258 and so on.
            var tab = new SideTab(icon, text) { IsChosen = tabs.Count == 0, Rect = { Anchor = Anchor.TopLeft, Position = new(22, -10 - tabs.Count * 124) } };
            // Compares every tab with the clicked one, which leaves exactly one chosen, even if it
            // was chosen before.
            tab.Clicked = () => tabs.ForEach(other => other.IsChosen = other == tab);
            tabs.Add(tab);
            _window.Content.Object.AddChild(tab);
        }
    }

    UIComponent Card(string icon, string name, string price)
    {
        // Every card opens the same popup, whichever product it shows.
        var buy = new BlockButton(Tone.Leaf, radius: 22) { Icon = "money", Price = price, FontSize = 32, Clicked = ShowPopup };
        buy.Rect.Anchor = Anchor.FillBottom;
        // A difference from the stretched width: in a cell of 300 the button is 264 wide.
        buy.Rect.Size = new(-36, 70);
        buy.Rect.Position = new(0, 21);
        var label = Lettering.Plain(name, 28);
        label.Rect.Anchor = Anchor.Bottom;
        label.Rect.Position = new(0, 99);
        var picture = Icons.Image(icon, 190);
        picture.Rect.Position = new(0, 56);
        // The round plate comes first among the children to lie behind the picture, and both are
        // raised by 56 to share a centre.
        return new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7) }],
            Children =
            [
                new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 100), TakesPointers = false, Rect = { Size = new(200), Position = new(0, 56) } },
                picture, label, buy
            ],
        };
    }

    void FillPopup()
    {
        var needs = new Panel { With = [new Row { Gap = 58, Align = new(.5f) }], Rect = { Size = new(760, 200), Position = new(0, -20) } };
        // The stock comes before the required amount: planks and bricks fall short, with 4 of 8
        // and 2 of 5, while glass is complete with 3 of 3.
        foreach (var (icon, have, need) in new[] { ("plank", 4, 8), ("brick", 2, 5), ("glass", 3, 3) })
        {
            var good = new Need(icon, 172);
            good.Show(have, need);
            needs.Object.AddChild(good);
        }
        var text = Lettering.Sentence("A few things are missing to build the Creamery.", 32);
        text.Align = new(0, .5f);
        text.Rect.Anchor = Anchor.Top;
        text.Rect.Size = new(530, 120);
        text.Rect.Position = new(110, -80);
        var picture = Icons.Image("milkFactory", 170);
        picture.Rect.Anchor = Anchor.TopLeft;
        picture.Rect.Position = new(70, -60);
        var buy = new BlockButton(Tone.Plum, "Buy the rest", 30) { Icon = "cash", Price = "14", FontSize = 38 };
        buy.Rect.Anchor = Anchor.Bottom;
        buy.Rect.Size = new(500, 108);
        buy.Rect.Position = new(0, 34);
        foreach (var part in (UIComponent[])[picture, text, needs, buy])
            _popup.Content.Object.AddChild(part);
        _popup.Closing = () => ClosePopup().Forget();
    }

    async Task ClosePopup()
    {
        // The popup has to stay active until its closing movement has ended; switching it off
        // earlier would cut the movement short.
        await _popup.Close().Ended;
        _veil.Object.Active = _popup.Object.Active = false;
    }
}
