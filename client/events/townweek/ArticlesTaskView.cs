using Corvane.Events;
using Corvane.Kit;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>A task of the day, designed as a small advertisement in the newspaper.</summary>
public sealed class ArticlesTaskView : UIComponent
{
    const float PictureSize = 232;

    static readonly Lkey NotNow = "Not possible right now";

    readonly CoreEventDayData _day;
    readonly CoreEventDayData.DayType _dayType;

    /// <param name="day">The day to which the task belongs.</param>
    /// <param name="task">The task.</param>
    /// <param name="size">The size of the view.</param>
    /// <param name="isShaded">Whether the view has a coloured background, so that neighbouring tasks differ.</param>
    public ArticlesTaskView(CoreEventDayData day, CoreEventDayData.TaskDescription task, Vector2 size, bool isShaded)
    {
        (_day, _dayType) = (day, task.dayType);
        float middle = size.Y / 2, left = 282, width = size.X - left - 42;
        var text = Lettering.Plain("", 38).Localized(task.description).At(left, middle - 122, width + 16, 110);
        (text.Wraps, text.Align, text.LineSpacing, text.MinFontSize) = (true, new(0, .5f), 1.15f, 26);
        ShowButton = new BlockButton(Tone.Sky, radius: 24) { FontSize = 36, Clicked = () => Tutorial().Forget() }.Localized(GlobalKeys.Show);
        Rect.Size = size;
        With =
        [
            new ShapeImage
            {
                Shape = new PlateShape(isShaded ? Color.Hex(0xFFF6DC) : Palette.White, 16) { Line = (Palette.Mocha.Fade(.6f), 4), IsDashed = true },
                TakesPointers = false
            }
        ];
        this.Add(
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2), TakesPointers = false }
                .Around(142, middle, PictureSize, PictureSize),
            Icons.Image(task.dayIcon.guid, 236).Around(142, middle - 4),
            text,
            ShowButton.At(left, middle + 54, MathF.Min(width + 4, 360), 78));
        if (ArticlePoints.Find(day, task.dayType) is var (least, most))
            this.Add(new Pill(52, new Amount("newsLine", least == most ? $"+{least:N0}" : $"+{least:N0}–{most:N0}", 31)) { Color = Palette.Butter }
                .At(left, middle - 8));
        // Hides the button if the task can't be done anywhere now, and the shop doesn't sell a building for it.
        ShowButton.Object.Active = ArticleTasks.Find(_day, _dayType) != null || ArticleTasks.FindOffer(_day, _dayType) != null;
        if (!ShowButton.Object.Active)
            this.Add(Lettering.Sentence("", 30, Palette.Mocha).Localized(NotNow).At(left, middle + 54, width + 16, 78));
    }

    public BlockButton ShowButton { get; }

    /// <summary>Takes the player to the place where the task can be done, or to the shop that sells the required building.</summary>
    async Task Tutorial()
    {
        // Another tutorial may have asked for this click. It must end before the next one can start.
        await TutorialSystem.WaitInactive(null);
        if (_dayType == CoreEventDayData.DayType.District)
            await BuyDistrictTutorial.StartTutorialUnlockNextDistrict();
        else if (ArticleTasks.Find(_day, _dayType) is { } entity)
            await ShowEntityTutorial.Start(entity);
        else if (ArticleTasks.FindOffer(_day, _dayType) is { } offer)
            await ShowEntityTutorial.Start(offer);
    }
}
