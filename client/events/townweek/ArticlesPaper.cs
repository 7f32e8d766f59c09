namespace Corvane.Gui.Events;

/// <summary>The newspaper of the town week, which hangs from a rod. It has a column for each day and, above them, the progress of the whole week.</summary>
public sealed class ArticlesPaper : UIComponent
{
    const float Width = 1812, Height = 974, Margin = 36;

    /// <summary>How far the character Ray extends above the paper.</summary>
    const float RayOver = 58;

    readonly Label _title = Lettering.Plain("", 74).Centred();
    readonly Row _columns = new() { Gap = ArticlesStageView.Gap };

    /// <param name="slogan">The text in Ray's speech bubble.</param>
    public ArticlesPaper(Lkey slogan, Action close)
    {
        const float headlineY = 74;
        var paper = new Newspaper(Width, Height) { Closing = close };
        paper.AddRule(y: 136, Margin);
        paper.Add(
            _title.Sized(900, 90).On(Anchor.Top, y: headlineY),
            new RoundButton(Tone.Sky, "help", 30) { With = [UIButton.Open<ArticlesTipScreen>()] }.On(Anchor.TopRight, 80, headlineY),
            GoldenPoints.In(Anchor.TopLeft, new(42, 172, 0, 0)),
            _columns.In(Anchor.Fill, new(Margin, 300, Margin, 0)));
        AddRod(paper);
        AddRay(paper, slogan);
        paper.Add(RoundButton.Close(close).On(Anchor.TopRight, -2));
        // Counters that appear when awards fly must not cover the headline.
        _title.Object.Add(new KeptClear());
        // Not on the paper itself, because the paper's scale is animated when the screen opens and closes.
        With = [new WindowFit(Width + 60)];
        Children = [paper.In(Anchor.TopLeft, new(0, RayOver, 0, 0))];
        this.Sized(Width, 1080);
    }

    public GoldenPointsView GoldenPoints { get; } = new();

    /// <summary>The columns, in the order of the days. Empty before <see cref="Show"/>.</summary>
    public IReadOnlyList<ArticlesStageView> Articles { get; private set; } = [];

    /// <summary>Shows the week as the player saw it last.</summary>
    public void Show(CoreEventPromoProgress week, ArticlesScreen.StorageData seen)
    {
        _title.Localized(week.Data.caption);
        GoldenPoints.Bar.Setup(week.Data.GlobalAwards, week.GlobalProgress.startLevel);
        GoldenPoints.Show(seen.LastGlobalPoints, seen.LastGlobalAwards);
        Articles = [.. week.Data.dayData.Select((_, day) => new ArticlesStageView(week, day, seen))];
        _columns.Refill(Articles);
    }

    static void AddRod(Newspaper paper)
    {
        var rod = new BlockShape(Palette.Wood, 19, 9).Drawn();
        rod.Add(End().On(Anchor.Left), End().On(Anchor.Right));
        paper.Add(rod.Sized(height: 44).In(Anchor.FillTop, new(-10, -24, -10, 0)));

        static ShapeImage End() => new BlockShape(Palette.Sign, 31, 9).Drawn().Sized(62, 66);
    }

    static void AddRay(Newspaper paper, Lkey slogan)
    {
        var ray = Icons.Image("ray", 196);
        var words = slogan.ToSpeech(240, 26);
        words.Padding = new(20, 8);
        words.TailLength = 22;
        ray.Object.Add(new KeptClear());
        paper.Add(ray.In(Anchor.TopLeft, new(24, -RayOver, 0, 0)), words.In(Anchor.TopLeft, new(236, 20, 0, 0)));
    }
}
