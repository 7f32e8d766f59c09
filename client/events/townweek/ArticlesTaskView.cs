using Corvane.Events;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>A task of the day, designed as a small advertisement in the newspaper: a picture, and beside it the task, its points and a button.</summary>
public sealed class ArticlesTaskView : UIComponent
{
    const float PictureSize = 232, ButtonHeight = 78, Margin = 26, Gap = 24;

    static readonly Lkey NotNow = "Not possible right now";

    readonly CoreEventDayData _day;
    readonly CoreEventDayData.DayType _dayType;

    /// <param name="isShaded">Whether the view has a coloured background, so that neighbouring tasks differ.</param>
    public ArticlesTaskView(CoreEventDayData day, CoreEventDayData.TaskDescription task, Vector2 size, bool isShaded)
    {
        _day = day;
        _dayType = task.dayType;
        ShowButton = new BlockButton(Tone.Sky, radius: 24) { FontSize = 36, Clicked = () => LeadToTask().Forget() }.Localized(GlobalKeys.Show);
        var notNow = Lettering.Sentence("", 30, Palette.Mocha).Localized(NotNow);
        // Decided only once, because the screen creates new views each time it opens.
        ShowButton.Object.Active = FindGuide() != null;
        notNow.Object.Active = !ShowButton.Object.Active;

        var picture = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2).Drawn().Sized(PictureSize, PictureSize);
        picture.Add(Icons.Image(task.dayIcon.guid, 236).On(Anchor.Center, y: 4));
        float textWidth = size.X - PictureSize - Gap - 2 * Margin;
        var paper = new PlateShape(isShaded ? Color.Hex(0xFFF6DC) : Palette.White, 16) { Line = (Palette.Mocha.Fade(.6f), 4), IsDashed = true };
        Rect.Size = size;
        With = [paper.Drawn(), new Row { Gap = Gap, Align = new(0, .5f), Padding = new(Margin, 0) }];
        Children =
        [
            picture,
            new Column
            {
                Gap = 7,
                Padding = new(0, 10, 0, 0),
                Children =
                [
                    Lettering.Plain("", 38).Localized(task.description).LeftAligned(smallest: 26, spacing: 1.15f).Sized(height: 110),
                    CreatePoints().Sized(height: 52),
                    ShowButton.Sized(MathF.Min(textWidth - 12, 360), ButtonHeight),
                    notNow.Sized(height: ButtonHeight)
                ]
            }.Sized(textWidth)
        ];
    }

    /// <summary>The button that takes the player to the task. Hidden if the task isn't possible now.</summary>
    public BlockButton ShowButton { get; }

    /// <summary>Creates the line with the points that the task gives. It is empty if the task currently gives none.</summary>
    Panel CreatePoints()
    {
        var line = new Panel();
        if (ArticlePoints.Find(_day, _dayType) is var (least, most))
        {
            var points = new Amount("newsLine", least == most ? $"+{least:N0}" : $"+{least:N0}–{most:N0}", 31);
            line.Add(new Pill(52, points) { Color = Palette.Butter }.In(Anchor.Left, new(0, 0, 0, 6)));
        }
        return line;
    }

    async Task LeadToTask()
    {
        // Another tutorial may have asked for this click. It must end before the next one can start.
        await TutorialSystem.WaitInactive(null);
        if (FindGuide() is { } guide)
            await guide();
    }

    /// <summary>Returns a tutorial that leads the player to the task, or to the shop if it sells the required building. Null if neither is possible.</summary>
    Func<Task>? FindGuide()
    {
        if (ArticleTasks.Find(_day, _dayType) is { } place)
            // The tutorial for districts also points at the ribbon that opens the next one.
            return _dayType == CoreEventDayData.DayType.District
                ? BuyDistrictTutorial.StartTutorialUnlockNextDistrict
                : () => ShowEntityTutorial.Start(place);
        return ArticleTasks.FindOffer(_day, _dayType) is { } offer ? () => ShowEntityTutorial.Start(offer) : null;
    }
}
