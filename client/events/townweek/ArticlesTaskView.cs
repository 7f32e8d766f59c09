using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A task of the day, designed as a small advertisement in the newspaper: a picture, and beside it the task, its points and a button.</summary>
public sealed class ArticlesTaskView : UIComponent
{
    const float PictureSize = 232, PointsHeight = 52, ButtonHeight = 78, Margin = 26, Gap = 24;

    static readonly Lkey NotNow = "Not possible right now";

    readonly CoreEventDayData _day;
    readonly CoreEventDayData.DayType _dayType;

    /// <param name="isShaded">Whether the view has a coloured background, so that neighbouring tasks differ.</param>
    public ArticlesTaskView(CoreEventDayData day, CoreEventDayData.TaskDescription task, Vector2 size, bool isShaded)
    {
        _day = day;
        _dayType = task.dayType;
        var guide = new ArticleTaskGuide(day, _dayType);
        // Decided only once, because the screen creates new views each time it opens.
        if (guide.IsPossible)
            ShowButton = new BlockButton(Tone.Sky, radius: 24) { FontSize = 36, Clicked = () => guide.Start().Forget() }.Localized(GlobalKeys.Show);
        var paper = new PlateShape(isShaded ? Color.Hex(0xFFF6DC) : Palette.White, 16) { Line = (Palette.Mocha.Fade(.6f), 4), IsDashed = true };
        var picture = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2).Drawn().Sized(PictureSize, PictureSize);
        picture.Add(Icons.Image(task.dayIcon.guid, PictureSize + 4).On(Anchor.Center, y: 4));
        Rect.Size = size;
        With = [paper.Drawn(), new Row { Gap = Gap, Align = new(0, .5f), Padding = new(Margin, 0) }];
        Children = [picture, CreateTexts(task, width: size.X - PictureSize - Gap - 2 * Margin)];
    }

    /// <summary>The button that takes the player to the task, or null if the task isn't possible now.</summary>
    public BlockButton? ShowButton { get; }

    Column CreateTexts(CoreEventDayData.TaskDescription task, float width) => new Column
    {
        Gap = 7,
        Padding = new(0, 10, 0, 0),
        Children =
        [
            Lettering.Plain("", 38).Localized(task.description).LeftAligned(smallest: 26, spacing: 1.15f).Sized(height: 110),
            CreatePoints().Sized(height: PointsHeight),
            ShowButton != null
                ? ShowButton.Sized(MathF.Min(width - 12, 360), ButtonHeight)
                : Lettering.Sentence("", 30, Palette.Mocha).Localized(NotNow).Sized(height: ButtonHeight)
        ]
    }.Sized(width);

    /// <summary>Creates the line with the points that the task gives. It is empty if the task currently gives none.</summary>
    Panel CreatePoints()
    {
        var line = new Panel();
        if (ArticlePoints.Find(_day, _dayType) is var (least, most))
        {
            var points = new Amount("newsLine", least == most ? $"+{least:N0}" : $"+{least:N0}–{most:N0}", 31);
            line.Add(new Pill(PointsHeight, points) { Color = Palette.Butter }.In(Anchor.Left, new(0, 0, 0, 6)));
        }
        return line;
    }
}
