using Corvane.Events;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>A task of the day, designed as a small advertisement in the newspaper: a picture, and beside it the task, its points and a button.</summary>
public sealed class ArticlesTaskView : UIComponent
{
    /// <summary>The distances from the left edge to the centre of the picture and to the text beside it, and from the text to the right edge.</summary>
    const float PictureX = 142, TextX = 282, TextMargin = 26;

    const float PictureSize = 232;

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
        bool isPossible = FindTutorial() != null;
        ShowButton.Object.Active = isPossible;
        notNow.Object.Active = !isPossible;

        var paper = new PlateShape(isShaded ? Color.Hex(0xFFF6DC) : Palette.White, 16) { Line = (Palette.Mocha.Fade(.6f), 4), IsDashed = true };
        Rect.Size = size;
        With = [paper.Drawn()];
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2).Drawn().Sized(PictureSize, PictureSize).On(Anchor.Left, PictureX),
            Icons.Image(task.dayIcon.guid, 236).On(Anchor.Left, PictureX, 4),
            new Column
            {
                Gap = 7,
                Align = new(0, .5f),
                Children =
                [
                    Lettering.Plain("", 38).Localized(task.description).LeftAligned(smallest: 26, spacing: 1.15f).Sized(height: 110),
                    CreatePoints().Sized(height: 52),
                    ShowButton.Sized(MathF.Min(size.X - TextX - TextMargin - 12, 360), 78),
                    notNow.Sized(height: 78)
                ]
            }.In(Anchor.Fill, new(TextX, 0, TextMargin, 0))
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
            line.Add(new Pill(52, points) { Color = Palette.Butter }.In(Anchor.Left));
        }
        return line;
    }

    async Task LeadToTask()
    {
        // Another tutorial may have asked for this click. It must end before the next one can start.
        await TutorialSystem.WaitInactive(null);
        if (FindTutorial() is { } start)
            await start();
    }

    /// <summary>Returns a function that leads the player to the task, or to the shop if it sells the required building. Null if neither is possible.</summary>
    Func<Task>? FindTutorial()
    {
        if (ArticleTasks.Find(_day, _dayType) is { } place)
            // The tutorial for districts also points at the ribbon that opens the next one.
            return _dayType == CoreEventDayData.DayType.District
                ? BuyDistrictTutorial.StartTutorialUnlockNextDistrict
                : () => ShowEntityTutorial.Start(place);
        return ArticleTasks.FindOffer(_day, _dayType) is { } offer ? () => ShowEntityTutorial.Start(offer) : null;
    }
}
