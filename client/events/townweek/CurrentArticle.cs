using Corvane.Events;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>A newspaper article in full: a picture, the text, the progress towards the article's awards, and a button that opens the day's tasks.</summary>
public sealed class CurrentArticle : UIComponent
{
    const float Width = ArticlesStageView.currentArticleWidth, PictureRadius = 14;

    /// <summary>The heights of the article's parts, from top to bottom. Their sum is <see cref="ArticlesStageView.Height"/>.</summary>
    const float PictureHeight = 288, HeadlineHeight = 68, TextHeight = 70, ProgressHeight = 110, ButtonHeight = 104;

    /// <summary>The size of the points' icon, and the spaces to the left and right of the progress bar beside it.</summary>
    const float PointsSize = 96, BarLeft = 2, BarRight = 6;

    readonly CoreEventDayData _day;
    readonly Pill _countdown;

    readonly Image _pointsIcon = Icons.Image("newsLine", PointsSize);

    readonly Label _points = Lettering.Outlined("", 36);

    /// <param name="index">The index of the article's day. An earlier article than today's is shown only until it shrinks, so its button does nothing.</param>
    public CurrentArticle(CoreEventPromoProgress week, int index)
    {
        _day = week.Data.dayData[index];
        bool isToday = index == week.CurrentArticleIndex;
        _countdown = new(48, new TimeLabel("", Palette.Cocoa, 28).Localized(new LTimeLeft(week.CurrentArticleEnd))) { Object = { Active = isToday } };
        TasksButton = new BlockButton(Tone.Leaf, radius: 28)
        {
            FontSize = 44,
            Icon = "megaphone",
            Clicked = isToday ? () => ScreenController.Screen<ArticlesTasksScreen>().Show(_day).Forget() : null
        };
        var progress = week.GetArticleProgress(index);
        ShowPoints(progress);
        // The player's level at the start of the article decides how many points the awards need.
        ProgressBar.Setup(_day.Awards, progress?.startLevel ?? week.CurrentArticleLevel);
        var text = Lettering.Sentence("", 27, Palette.Mocha).Localized(_day.description);
        text.LineSpacing = 1.15f;
        Rect.Size = new(Width, ArticlesStageView.Height);
        var parts = new Column { Stretches = true }.In(Anchor.Fill);
        parts.Add(
            CreatePicture(week.Data.todayArticleStatus).Sized(height: PictureHeight),
            Lettering.Plain("", 50).Localized(_day.caption).LeftAligned(smallest: 34).Sized(height: HeadlineHeight),
            text.Sized(height: TextHeight),
            CreateProgress().Sized(height: ProgressHeight),
            TasksButton.Sized(height: ButtonHeight));
        Children = [parts];
    }

    public ArticleProgressView ProgressBar { get; } = new(Tone.Leaf, Width - PointsSize - BarLeft - BarRight, 38, "newsLine");

    /// <summary>The button that opens the tasks. The caller sets its text. Hidden when all awards of the article are reached.</summary>
    public BlockButton TasksButton { get; }

    public bool HasStamp { get; private set; }

    public void ShowPoints(ArticleProgress? progress) => _points.Text = $"{progress?.points ?? 0:N0}";

    /// <summary>Shows a stamp instead of the progress and the button, because all awards of the article are reached. Returns the stamp.</summary>
    public UIComponent ReplaceProgressWithStamp(Lkey text)
    {
        HasStamp = true;
        // Each part is hidden on its own, because a tutorial can show the progress bar again.
        foreach (var part in (UIComponent[])[_countdown, _pointsIcon, ProgressBar, TasksButton])
            part.Object.Active = false;
        var stamp = new Panel
        {
            With = [(new PlateShape(Color.Clear, 20) { Line = (Tone.Berry.Face, 7) }).Drawn()],
            Object = { Angles = new(0, 0, 3) },
            Children = [Lettering.Plain("", 50, Tone.Berry.Face).Localized(text).Centred().In(Anchor.Fill, new(10, 4))]
        }.Sized(340, 88).On(Anchor.Bottom, y: ButtonHeight);
        this.Add(stamp);
        return stamp;
    }

    /// <summary>Creates the picture above the headline, with the character who presents the day.</summary>
    /// <param name="status">The text on the ribbon, such as "Today's paper".</param>
    Panel CreatePicture(Lkey status)
    {
        var picture = new Panel { Children = [_day.BackgroundIcon.IsNull() ? TakePhoto() : LoadPicture()] };
        if (_day.Character is { } person)
            picture.Add(Icons.Image(person.icon.guid, 292).In(Anchor.TopRight, new(0, 10, -24, 0)));
        picture.Add(
            new Ribbon("", Tone.Berry, 30, 170).Localized(status).In(Anchor.TopLeft, new(32, 14, 0, 0)),
            _countdown.In(Anchor.BottomLeft, new(18, 0, 0, 12)));
        return picture;
    }

    /// <summary>Photographs a building or other object that one of the day's tasks needs. If the player has none, photographs the town hall.</summary>
    LandPhoto TakePhoto()
    {
        var photo = new LandPhoto(new(Width, PictureHeight), PictureRadius);
        var subject = _day.TaskDescriptions.Select(task => ArticleTasks.Find(_day, task.dayType)).FirstOrDefault(entity => entity != null)
            ?? GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>();
        if (subject != null)
            photo.Take(subject.Object.WorldPosition, height: 5);
        return photo;
    }

    /// <summary>Loads the picture that the day's record names. It is used for days whose subject can't be photographed in the player's town.</summary>
    Panel LoadPicture()
    {
        var picture = new Image { Enabled = false, TakesPointers = false }.In(Anchor.Fill);
        new NewestLoad().Show(picture, App.Assets.LoadAsync<Sprite>(_day.BackgroundIcon.guid), picture.Show).Forget();
        return new Panel { With = [new PlateShape(Palette.Butter, PictureRadius).Drawn(), new Mask()], Children = [picture] }.In(Anchor.Fill);
    }

    Row CreateProgress()
    {
        _pointsIcon.Add(_points.On(Anchor.Center, y: -32));
        // Aligned to the right, so that the progress bar keeps its place when the icon is hidden.
        return new() { Gap = BarLeft, Align = new(1, .5f), Padding = new(0, 0, BarRight, 8), Children = [_pointsIcon, ProgressBar] };
    }
}
