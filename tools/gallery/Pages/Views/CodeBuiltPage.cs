/*
 * Shows panels, lists, cards and tabs that are made by calls on a ProtoGui instead of by nested
 * objects. Create starts the sample game, loads the pictures of the tales and hands them to the
 * page. Fill then adds the sections, most of them through Built, which gives each Fill method a
 * fresh panel to write into. Inside those methods, gui is often replaced by a group, so that all
 * later calls land in that group.
 */
namespace Corvane.Gallery;

/// <summary>Shows layouts that are built with the methods of <see cref="ProtoGui"/>.</summary>
public sealed class CodeBuiltPage : GamePage
{
    /// <summary>
    /// Each text is given in English, Russian and Japanese, in this order.
    /// </summary>
    static readonly SampleText
        Ready = new("The new land is ready in", "Новая земля будет готова через", "新しい土地の完成まで"),
        HurryUp = new("Hurry up", "Ускорить", "いそぐ"),
        Name = new("Name of the farm", "Название фермы", "農場の名前");

    /// <summary>The pictures of all tales.</summary>
    Sprite[] _pictures = [];

    [Template("Gallery/Views/Built by code")]
    public static async Task<CodeBuiltPage> Create()
    {
        await SampleGame.StartAsync();
        // Gives three pictures for each tale, in the order lock, book, complete. The query runs
        // only when Task.WhenAll goes through it below, and the results keep this order. The game
        // has to be started first, because the tales come from its data.
        var pictures = GameData.All<TaleData>().SelectMany(tale => (AssetReferenceSprite[])[tale.lockImage, tale.bookImage, tale.completeImage]);
        return new() { _pictures = await Task.WhenAll(pictures.Select(picture => App.Assets.LoadAsync<Sprite>(picture.guid))) };
    }

    protected override void Fill()
    {
        Add("A panel with a countdown, a button and a text field; a list that scrolls; a grid", Line(Built(FillPanel), Built(FillScroll), Built(FillGrid)));
        Add("A row of cards that scrolls, each with a picture behind its number", Built(FillCards));
        Add("Tabs, one of them selected", Built(FillTabs));
        Add("A label above a position in the world", Built(gui =>
            new ExpansionWorldUI(gui.VerticalGroup()).SetTimes(TimeRange.FromNow(new Duration(5400)), (LString)"")));
        // The screen is built by its own class and opens over the page on a click, so only a
        // button is added here.
        Add("A whole screen", new BlockButton(Tone.Leaf, "Harvest")
        {
            Clicked = () => ScreenController.Screen<HarvestScreen>().Show().Forget(),
            Rect = { Size = new(260, 90) }
        });
    }

    /// <summary>
    /// The panel's column arranges what the method adds at the top level. The panel is returned
    /// after it has been filled.
    /// </summary>
    static Panel Built(Action<ProtoGui> fill)
    {
        var panel = new Panel { With = [new Column()] };
        fill(new(panel.Rect));
        return panel;
    }

    static void FillPanel(ProtoGui gui)
    {
        gui = gui.VerticalGroup();
        gui.PanelBackground();
        var title = gui.Text(Ready).target;
        // The bar takes its width from the title above it, so it follows the length of the text in
        // each language.
        gui.ProgressBar(out var bar).target.Object.Add(new ProtoGuiInheritSize { target = title, inheritWidth = true });
        // The timer drives both the bar and the label on it, over a range that starts now.
        gui.Timer(bar, new LText(bar!.Label)).range = new(Timestamp.Now, Timestamp.Now + new Duration(5400));
        gui.Tooltip(out PriceTooltip price, TooltipPosition.Top);
        var button = gui.Button(tone: Tone.Plum);
        button.Text(HurryUp, size: 34);
        button.OnClick(() => price.Show(button.target));
        gui.Input(Name);
    }

    static void FillScroll(ProtoGui gui)
    {
        gui = gui.VerticalScrollGroup(20);
        foreach (var item in GameData.All<ItemData>().Take(8))
        {
            var row = gui.HorizontalGroup();
            row.FlexWidth();
            row.PanelBackground(new Edges(20, 8, 20, 15));
            row.Icon(64, item.icon);
            row.Text(item.caption, align: new(0, .5f));
        }
    }

    /// <summary>
    /// The outer function builds the view of an element and returns a function that only sets the
    /// icon. So a view can get another item without being built again. The items shown are the 21st
    /// to the 28th.
    /// </summary>
    static void FillGrid(ProtoGui gui) => gui.GridList<ItemData>(element =>
    {
        element.PanelBackground(8);
        Image icon = element.Icon(90)!;
        return item => icon.Sprite = item.icon.GetSprite();
    }, new(124, 130), horizontal: false, rows: 3, new(12)).SetData(GameData.All<ItemData>().Skip(20).Take(8));

    void FillCards(ProtoGui gui)
    {
        gui = gui.HorizontalScrollGroup();
        // Without pictures no card is made. The number counts from 1, so the first card gets 1 and
        // the last the number of pictures.
        for (int i = 0; i < _pictures.Length; i++)
        {
            var card = gui.VerticalGroup(12);
            card.Size(228, 200);
            card.BackgroundImage(_pictures[i]);
            // The flexible space takes up the free height and pushes the number to the lower edge.
            card.FlexibleSpace();
            card.Text(GlobalKeys.Relative[i + 1, _pictures.Length], color: Palette.White, shadow: true);
        }
    }

    static void FillTabs(ProtoGui gui)
    {
        gui = gui.VerticalGroup();
        var tabs = gui.HorizontalGroup();
        var view = gui.PrefabView(size: new(240, 200));
        foreach (string name in new[] { "cowshed", "bakery", "oldWell" })
        {
            // First throws if no entity has a view of this name, so the names have to exist in the
            // game's data.
            var data = GameData.All<PlayerEntityData>().First(data => data.view.guid == name);
            // Selecting a tab hands its view to the shared area below the tabs, which is why that
            // area is created before the loop.
            tabs.Tab(thing => view.value!.Set(thing), data.view).Text(data.caption);
        }
        // A toggle exists only after the loop has added the tabs. Turning it on here selects a tab
        // without a click.
        if (tabs.TryGetValue<Toggle>(out var first))
            first.IsOn = true;
    }

    sealed class PriceTooltip : ProtoGuiTooltip
    {
        /// <summary>Lets the tooltip extend beyond its panel, which is hardly larger than the tooltip.</summary>
        public PriceTooltip() => useClamp = false;

        /// <summary>
        /// The content of the tooltip that the button in FillPanel shows: a list of two sample
        /// amounts with the button's own text below it.
        /// </summary>
        protected override void Fill(ProtoGui gui)
        {
            gui.ItemStackList(64, background: false, ItemStackView.ViewMode.Inventory).SetData([ItemStack.Cash(12), ItemStack.Money(900)]);
            gui.Text(HurryUp);
        }
    }
}
