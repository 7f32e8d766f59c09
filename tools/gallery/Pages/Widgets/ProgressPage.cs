/*
 * Builds a gallery page about progress, time and marks for something new. Fill adds the sections,
 * and each small helper creates one finished sample. The bars are driven from outside: a
 * ProgressBar or a DisplayTimer is given the bar or image and changes it. The countdowns start
 * again by themselves, and Gliding moves on with each click.
 */
namespace Corvane.Gallery;

public sealed class ProgressPage : GamePage
{
    /// <summary>
    /// The texts are in English, Russian and Japanese, in this order.
    /// </summary>
    static readonly SampleText Bread = new("The bakery makes bread", "Пекарня печёт хлеб", "パン屋がパンを焼いています");
    static readonly SampleText Sale = new(
        "The summer sale ends soon. Have a look before the others do!",
        "Летняя распродажа скоро закончится. Загляните, пока не разобрали!",
        "サマーセールはまもなく終了します。お早めにどうぞ！");

    [Template("Gallery/Widgets/Progress and time")]
    public static async Task<ProgressPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("The texts of progress bars", Line(
            Show(ProgressBarFormat.Relative, 7, 10),
            Show(ProgressBarFormat.Percentage, 3, 8, Tone.Sky),
            Show(ProgressBarFormat.Absolute, 4, 6),
            Show(ProgressBarFormat.NoText, 5, 6, Tone.Plum)));
        Add("The remaining time", Line(Show(ProgressBarFormat.Timer, 4000, 9000, Tone.Honey), Show(ProgressBarFormat.Countdown, 60000, 250000, Tone.Honey)));
        Add("The bar moves to a new value", Line(Gliding(), Upright(.3f), Upright(.8f)));
        Add("Countdowns", Line(Countdown(90), Countdown(5), Ring(20)));
        Add("Marks for something new",
            Line(Marked(NotifyMark.Type.Dot), Marked(NotifyMark.Type.Exclamation), Marked(NotifyMark.Type.Complete), Counted(3), Counted(24)));
        Add("A text that is only as wide as its longest line; a text with a colour gradient", Line(Hugged(), Coloured()));
    }

    /// <summary>
    /// Without a tone the bar is Leaf. The ProgressBar is needed only to write the value and its
    /// text once, so just the bar is returned.
    /// </summary>
    static Bar Show(ProgressBarFormat format, float current, float total, Tone? tone = null)
    {
        var bar = new Bar(tone ?? Tone.Leaf);
        new ProgressBar(bar, format).SetProgress(current, total);
        return bar;
    }

    static Panel Gliding()
    {
        var bar = new Bar(Tone.Leaf) { Rect = { Size = new(420, 40) } };
        var progress = new ProgressBar(bar);
        // The click handler captures this count, so it lives as long as the button. The remainder
        // by 11 keeps it between 0 and 10: from 2 it goes to 5, 8, 0, 3, 6, 9, 1, 4, 7, 10 and
        // back to 2. Only the clicks use easing; the first value is set at once.
        int count = 2;
        progress.SetProgress(count, 10);
        var button = new BlockButton(Tone.Leaf, "+3")
        {
            Clicked = () => progress.SetProgress(count = (count + 3) % 11, 10, useEasing: true),
            Rect = { Size = new(130, 74) }
        };
        return new() { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [bar, button] };
    }

    static Bar Upright(float value) => new(Tone.Sky, 34, isVertical: true) { Value = value, Rect = { Size = new(34, 130) } };

    static Panel Countdown(int seconds)
    {
        var bar = new Bar(Tone.Honey, 40) { Rect = { Size = new(320, 40) } };
        var timer = new DisplayTimer { progressBar = new(bar, ProgressBarFormat.Countdown), range = TimeRange.FromNow(new Duration(seconds)) };
        // Gives the timer a new range of the same length from now on, which makes the countdown
        // repeat. It is set after the construction because the lambda uses the variable, which an
        // initializer couldn't do yet.
        timer.onTimer = () => timer.range = TimeRange.FromNow(new Duration(seconds));
        // The timer is a component, so it has to be added to an object. On the bar's object it
        // shares the life of the bar it changes.
        bar.Object.Add(timer);
        return new()
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }, new Column { Gap = 12, Padding = new(24, 20, 24, 28), Align = new(.5f) }],
            Children = [Lettering.Plain(Bread.ToString(), 26), bar],
        };
    }

    /// <summary>Shows an icon that gradually turns grey until the time is up.</summary>
    static Panel Ring(int seconds)
    {
        var icon = GameData.All<ItemData>().First().icon.GetSprite();
        var full = new Image { Sprite = icon, KeepsAspect = true, FillFrom = FillFrom.Clockwise, Rect = { Size = new(130) } };
        var text = new LText(Lettering.Outlined("", 30)) { Rect = { Anchor = Anchor.Bottom } };
        // There is no Bar here: the progress bar works directly on the filled image and on the
        // text, which are set one by one.
        var timer = new DisplayTimer
        {
            progressBar = new() { barImage = full, text = text, format = ProgressBarFormat.BarCountdown },
            range = TimeRange.FromNow(new Duration(seconds))
        };
        timer.onTimer = () => timer.range = TimeRange.FromNow(new Duration(seconds));
        full.Object.Add(timer);
        // The order of the children matters. The pale grey icon lies at the bottom, and the
        // coloured one of the same size and sprite covers it, so grey appears wherever the fill
        // has gone. The text comes last, to stay on top of both.
        return new()
        {
            Rect = { Size = new(150) },
            Children =
            [
                new Image { Sprite = icon, KeepsAspect = true, Material = Grey.Material, Color = Color.White.Fade(.4f), Rect = { Size = new(130) } },
                full, text
            ]
        };
    }

    static ItemTile Marked(NotifyMark.Type type)
    {
        var mark = new NotifyMark();
        mark.SetActive(type, true);
        return On(mark);
    }

    static ItemTile Counted(int count)
    {
        var counter = new NotifyCounter();
        counter.SetCounter(count);
        return On(counter);
    }

    /// <summary>
    /// Pins the sign to the top right corner of a new tile, moved 8 to the left and 8 down. Marked
    /// and Counted set their sign up first and share this placement.
    /// </summary>
    static ItemTile On(UIComponent sign)
    {
        var tile = new ItemTile("bakery");
        sign.Rect.Anchor = Anchor.TopRight;
        sign.Rect.Position = new(-8, -8);
        tile.Object.AddChild(sign);
        return tile;
    }

    static Bubble Hugged()
    {
        var text = Lettering.Sentence(Sale.ToString());
        // Created only for its effect on the text, so the object isn't kept.
        _ = new TextContentSizeFitter(text, 420);
        return new(text);
    }

    static Label Coloured()
    {
        var title = Lettering.Outlined("1 250", 66, Tone.Honey.Ink);
        // The gradient runs from the honey colour at 0 to white at 1.
        title.Object.Add(new GradientGraphic(new Gradient((0, Tone.Honey.Face), (1, Palette.White))));
        return title;
    }
}
