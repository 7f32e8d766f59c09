using Corvane.Events;
using Corvane.Kit;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>The column of one article in the newspaper. Today's column is wide and shows the progress; the others only show a summary.</summary>
public sealed class ArticlesStageView : UIComponent
{
    public const int currentArticleWidth = 596, closedArticlesWidth = 172;

    public const float Height = 640;

    /// <summary>The space between two columns.</summary>
    public const float Gap = 20;

    /// <summary>The height of the picture above today's article, and the radius of the picture's corners.</summary>
    const float PictureHeight = 288, PictureRadius = 14;

    /// <summary>How long a column takes to change its width, in seconds.</summary>
    const float SwitchTime = .5f;

    /// <summary>The height of the visible area in the photo, in world units.</summary>
    const float SeenHeight = 5;

    static readonly Lkey MakeNews = "Make news";
    static readonly Lkey InPrint = "In print";

    /// <summary>Cuts off the column's content at its edges while the width changes.</summary>
    readonly Mask _edge = new() { Enabled = false };

    readonly Panel _page;
    readonly CoreEventPromoProgress _week;
    readonly CoreEventDayData _day;
    readonly int _index;
    Panel _content = new();

    /// <summary>The parts that are hidden when all awards of the article are reached: countdown, progress bar and points.</summary>
    UIComponent[] _unwritten = [];

    Label? _points;
    UIComponent? _stamp;
    LandPhoto? _photo;

    /// <param name="week">The player's progress in the event.</param>
    /// <param name="index">The index of the article's day.</param>
    public ArticlesStageView(CoreEventPromoProgress week, int index)
    {
        (_week, _index, _day) = (week, index, week.Data.dayData[index]);
        Rect.Size = new(closedArticlesWidth, Height);
        _page = new() { With = [_edge], Rect = { Anchor = Anchor.Fill, Margins = 0 }, Children = [_content] };
        Children = [_page];
        if (index > 0)
            this.Add(new ShapeImage { Shape = new PlateShape(Palette.Biscuit, 1.5f), TakesPointers = false }.At(-Gap / 2 - 1.5f, 0, 3, Height));
    }

    /// <summary>The article's progress bar, or null if the article isn't shown in full.</summary>
    public ArticleProgressView? StageBar { get; private set; }

    /// <summary>The button that opens the tasks. Null if the article isn't shown in full, and hidden when all awards of the article are reached.</summary>
    public BlockButton? TasksButton { get; private set; }

    /// <summary>Whether the article has enough points for all its awards.</summary>
    bool IsReady => Article is { } article && article.points >= _day.AwardsMaxPoints(article) && _day.Awards.Length > 0;

    ArticleProgress? Article => _week.GetArticleProgress(_index);

    /// <summary>Shows the article as past, current or future, depending on the current day.</summary>
    public void Show()
    {
        int current = _week.CurrentArticleIndex;
        if (_index < current)
            ShowReady();
        else if (_index == current)
            ShowCurrent();
        else
            ShowSoon();
    }

    public void ShowReady()
    {
        Begin(closedArticlesWidth);
        AddClosed(_week.Data.pastArticleStatus, _week.Data.completedDescription, Color.Hex(0xF4D79A), isPrinted: true);
        int steps = Article?.awardIndex ?? 0;
        if (steps == 0)
            return;
        _stamp = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xFFF1C9), 62) { Rim = (Tone.Honey.Face, 6) }, TakesPointers = false }],
            Rect = { Size = new(124) },
            Object = { Angles = new(0, 0, 8) }
        };
        var count = Lettering.Outlined("", 38).Localized(GlobalKeys.PlusValue[steps]);
        (count.Rect.Anchor, count.Rect.Position) = (Anchor.Bottom with { Pivot = new(.5f) }, new(0, 18));
        var sheet = Icons.Image("frontPage", 96);
        sheet.Rect.Position = new(0, 10);
        _stamp.Add(sheet, count);
        _content.Add(_stamp.Around(closedArticlesWidth / 2f, 548));
    }

    public void ShowSoon()
    {
        Begin(closedArticlesWidth);
        bool isNext = _index == _week.CurrentArticleIndex + 1;
        AddClosed(isNext ? _week.Data.soonArticleStatus : _week.Data.afterArticleStatus, _day.SoonDescription, Palette.Butter, isPrinted: false);
        var slot = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Color.Clear, 62) { Line = (Palette.Crust, 4), IsDashed = true }, TakesPointers = false }]
        };
        var sheet = Icons.Image("frontPage", 90);
        (sheet.Material, sheet.Color) = (Grey.Material, Color.White.Fade(.35f));
        slot.Add(sheet);
        _content.Add(slot.Around(closedArticlesWidth / 2f, 548, 124, 124));
    }

    /// <summary>Shows the article in full, with progress. Used for today's article, and an earlier one until <see cref="SwitchToReady"/> is called.</summary>
    public void ShowCurrent()
    {
        const float width = currentArticleWidth;
        bool isToday = _index == _week.CurrentArticleIndex;
        Begin(width);
        var time = new TimeLabel("", Palette.Cocoa, 28).Localized(new LTimeLeft(_week.CurrentArticleEnd));
        if (_day.BackgroundIcon.IsNull())
            _content.Add((_photo = new(new(width, PictureHeight), PictureRadius)).At(0, 0));
        else
            ShowPicture().Forget();
        if (_day.Character is { } person)
            _content.Add(Icons.Image(person.icon.guid, 292).At(width - 268, 10));
        _content.Add(new Ribbon("", Tone.Berry, 30, 170).Localized(_week.Data.todayArticleStatus).At(32, 14));
        var countdown = new Pill(48, time).At(18, 228);
        countdown.Object.Active = isToday;
        var head = Lettering.Plain("", 50).Localized(_day.caption).At(2, 292, width - 4, 66);
        (head.Wraps, head.Align, head.MinFontSize) = (true, new(0, .5f), 34);
        var text = Lettering.Sentence("", 27, Palette.Mocha).Localized(_day.description).At(4, 356, width - 8, 70);
        text.LineSpacing = 1.15f;
        _points = Lettering.Outlined("", 36);
        StageBar = new(Tone.Leaf, width - 104, 38, "newsLine");
        StageBar.Setup(_day.Awards, Article?.startLevel ?? _week.CurrentArticleLevel);
        _unwritten = [countdown, Icons.Image("newsLine", 96).Around(44, 478), _points.Around(44, 510), StageBar.Around(width / 2 + 46, 476)];
        _content.Add(head, text);
        _content.Add(_unwritten);
        ShowPoints();
        TasksButton = new BlockButton(Tone.Leaf, radius: 28)
        {
            FontSize = 44,
            Icon = "megaphone",
            Clicked = isToday ? () => ScreenController.Screen<ArticlesTasksScreen>().Show(_day).Forget() : null
        }.Localized(MakeNews);
        _content.Add(TasksButton.At(0, 536, width, 104));
        TakePhoto();
    }

    /// <summary>Shows the picture that the day's record names. It is used for days whose subject can't be photographed in the player's town.</summary>
    async Task ShowPicture()
    {
        var frame = new Panel { With = [new ShapeImage { Shape = new PlateShape(Palette.Butter, PictureRadius), TakesPointers = false }, new Mask()] };
        _content.Add(frame.At(0, 0, currentArticleWidth, PictureHeight));
        var picture = await App.Assets.LoadAsync<Sprite>(_day.BackgroundIcon.guid);
        if (!frame.IsDestroyed)
            frame.Object.AddChild(new Image { Sprite = picture, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } });
    }

    /// <summary>Photographs a building or other object that one of today's tasks needs. If the player has none, photographs the town hall.</summary>
    void TakePhoto()
    {
        if (_photo == null)
            return;
        var entity = _day.TaskDescriptions.Select(task => ArticleTasks.Find(_day, task.dayType)).FirstOrDefault(entity => entity != null)
            ?? GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>();
        if (entity != null)
            _photo.Take(entity.Object.WorldPosition, SeenHeight);
    }

    public void ShowPoints() => _points?.Text = $"{Article?.points ?? 0:N0}";

    /// <summary>If all awards of the article are reached, replaces its progress bar and <see cref="TasksButton"/> with a stamp.</summary>
    /// <param name="animate">Whether the stamp is animated, because the player hasn't seen it yet.</param>
    public void SetDone(bool animate)
    {
        if (!IsReady || TasksButton is not { Object.Active: true } button)
            return;
        button.Object.Active = false;
        foreach (var part in _unwritten)
            part.Object.Active = false;
        var stamp = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Color.Clear, 20) { Line = (Tone.Berry.Face, 7) }, TakesPointers = false }],
            Object = { Angles = new(0, 0, 3) }
        };
        stamp.Add(Lettering.Plain("", 50, Tone.Berry.Face).Localized(InPrint).Centred().Around(170, 44, 320, 80));
        _content.Add(stamp.Around(currentArticleWidth / 2f, 536, 340, 88));
        if (animate)
            Fall(stamp);
    }

    /// <summary>Animates the column when its article is no longer today's: it becomes narrow and shows a summary.</summary>
    /// <param name="layout">Positions all columns. Called in each frame of the animation.</param>
    public async Task SwitchToReady(Action layout)
    {
        await Turn(ShowReady, currentArticleWidth, layout);
        if (!IsDestroyed && _stamp != null)
            Fall(_stamp);
    }

    /// <summary>Animates the column when its article becomes today's: it becomes wide and shows the progress.</summary>
    /// <param name="layout">Positions all columns. Called in each frame of the animation.</param>
    public Task SwitchToCurrent(Action layout) => Turn(() =>
    {
        ShowCurrent();
        StageBar!.Show(0, 0);
    }, closedArticlesWidth, layout);

    static void Fall(UIComponent stamp)
    {
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        stamp.Animate(1.8f, 1, .25f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }

    /// <summary>Changes the column's width and fades from the old content to the new one.</summary>
    /// <param name="show">Creates the new content.</param>
    /// <param name="from">The current width of the column.</param>
    /// <param name="layout">Positions all columns. Called in each frame of the animation.</param>
    async Task Turn(Action show, float from, Action layout)
    {
        var (before, old) = (_content, new CanvasGroup());
        before.Object.Add(old);
        _page.Add(_content = new());
        show();
        var next = new CanvasGroup();
        _content.Object.Add(next);
        const float fade = .4f;
        // The narrow content would leave a gap in a wide column. So the fade comes at the beginning if the column grows, and at the end if it shrinks.
        float to = Rect.Size.X, start = from < to ? 0 : 1 - fade;
        _edge.Enabled = true;
        await this.Animate(0, 1, SwitchTime, progress =>
        {
            Rect.Size = new(float.Lerp(from, to, progress), Height);
            next.Alpha = Math.Clamp((progress - start) / fade, 0, 1);
            old.Alpha = 1 - next.Alpha;
            layout();
        }, Ease.InOutSine).InRealTime().Ended;
        if (IsDestroyed)
            return;
        _edge.Enabled = false;
        before.DestroyObject();
    }

    void Begin(float width)
    {
        (StageBar, TasksButton, _points, _stamp, _photo) = (null, null, null, null, null);
        _content.Object.DestroyChildren();
        _content.At(0, 0, width, Height);
        Rect.Size = new(width, Height);
    }

    void AddClosed(Lkey status, Lkey description, Color back, bool isPrinted)
    {
        const float width = closedArticlesWidth;
        _content.Add(Lettering.Plain("", 26, Palette.Mocha).Localized(status).Centred().At(0, 0, width, 36));
        var photo = new Panel { With = [new ShapeImage { Shape = new PlateShape(back, 12), TakesPointers = false }, new Mask()] };
        if (_day.Character is { } person)
        {
            var picture = Icons.Image(person.icon.guid, 200);
            (picture.Rect.Anchor, picture.Rect.Position) = (Anchor.Bottom, new(0, -22));
            if (!isPrinted)
                (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.6f));
            photo.Add(picture);
        }
        _content.Add(photo.At(0, 42, width, 184));
        AddText(description, isPrinted);
    }

    /// <summary>Adds the headline, the description, and lines that look like small print to fill the space above the stamp.</summary>
    void AddText(Lkey description, bool isPrinted)
    {
        const float bottom = 474, width = closedArticlesWidth;
        float top = 234;
        foreach (var label in (Label[])[
            Lettering.Plain("", 27, isPrinted ? Palette.Cocoa : Palette.Mocha).Centred(1.08f).Localized(_day.caption),
            Lettering.Sentence("", 24, Palette.Mocha).Localized(description)])
        {
            (label.Align, label.LineSpacing) = (new(.5f, 1), 1.1f);
            float over = label.Font == Fonts.Title ? 8 : 0, height = label.Measure(width + over).Y + 2;
            _content.Add(label.At(-over / 2, top, width + over, height));
            top += height + 10;
        }
        if (bottom - top > 24)
            _content.Add(new ShapeImage { Shape = new LinesShape(isPrinted ? Palette.Mocha.Fade(.3f) : Palette.Biscuit.Fade(.55f)), TakesPointers = false }
                .At(4, top + 6, width - 8, bottom - top - 6));
    }
}
