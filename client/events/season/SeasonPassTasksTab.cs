namespace Corvane.Gui.Events;

/// <summary>The tab with the season's tasks: the daily ones above, the long-term ones below.</summary>
/// <remarks>This part arranges the tab. The parts Daily and LongTerm contain the tasks and timers of the two sections, and animate finished tasks.</remarks>
public sealed partial class SeasonPassTasksTab : SeasonPassBaseTab
{
    /// <summary>The distances of the cards from the left edge of the tab and from each other.</summary>
    const float Left = 26, CardGap = 24;

    static readonly Lkey Today = "Today";
    static readonly Lkey AllSeason = "All season";
    static readonly Lkey<LString> NewOnes = "New ones in [0]";
    static readonly Lkey Enough = "Two a day is plenty.";

    readonly SeasonPassTaskTooltip _taskTooltip = new();

    public SeasonPassTasksTab()
    {
        const float dailyTop = 124, longTermTop = 454;
        _longTermTimerPill = new(50, LongTimer);
        LongRow = new() { Horizontal = true, With = [new TouchArea()], Content = _longTermQuestViews.container.Rect };
        Children =
        [
            // The wires from which the cards hang. They are behind both sections, because finished daily tasks fall in front of the lower wire.
            Wire(dailyTop), Wire(longTermTop),
            Section(dailyTop, Today, new Pill(50, DailyTimer), new Row { Gap = CardGap, Children = [DailyRow, Adviser()] }),
            // The scrolling row is slightly higher than the cards, so that it doesn't cut off their shadows.
            Section(longTermTop, AllSeason, _longTermTimerPill, LongRow.Sized(height: 272)),
            _taskTooltip
        ];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Tasks;

    public IEnumerable<SeasonPassQuestView> Cards => _dailyQuestViews.Elements.Concat(_longTermQuestViews.Elements);

    public void ShowTooltip(SeasonPassQuestView card) => _taskTooltip.ShowTooltip(card);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        // When the tab opens, the long-term tasks are in their usual order again, and the row begins with the first one.
        if (!isTabUpdate)
        {
            _longTermLastCompleted = [];
            LongRow.Value = default;
        }
        SetDailyQuests(progress);
        SetLongTermQuests(progress);
    }

    /// <summary>Returns whether the tab has changes to animate: finished tasks or new daily tasks.</summary>
    public bool CanFinishQuests(SeasonPassProgress progress) => progress.CanCompleteAnyQuest || AreDailyQuestsOutdated;

    /// <summary>Lets the points of finished tasks fly to the progress bar, and then shows the current tasks. The player already has the points.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        var longTermQuests = _longTermQuestViews.Elements.Select(card => card.data).OfType<SeasonPassQuestView.Data>();
        // The other days can have finished tasks, too, although only one day's tasks are visible.
        var dailyQuests = _dailyQuests.SelectMany(day => day);
        using var finished = new SeasonPassFinishedQuests(longTermQuests.Concat(dailyQuests), () => IsLeft(leaving));
        await UpdateDailyQuests(progress, finished);
        if (!finished.IsLeft)
            await UpdateLongTermQuests(progress, finished);
    }

    static SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> CreateList() =>
        new(() => new SeasonPassQuestView()) { container = new Row { Gap = CardGap, FitsWidth = true, FitsHeight = true } };

    /// <summary>Creates Victoria, who sits beside the daily tasks, and her speech bubble.</summary>
    static Panel Adviser()
    {
        var speech = new Bubble(Lettering.Sentence("", 28).Localized(Enough).WrappedAt(116)) { TailFrom = new(0, .6f) };
        return new Panel { Children = [Icons.Image("victoria", 250).In(Anchor.Bottom), speech.In(Anchor.TopLeft, new(222, 62, 0, 0))] }.Sized(250, 268);
    }

    static ShapeImage Wire(float sectionTop) => new GarlandShape(1).Drawn().Sized(height: 12).In(Anchor.FillTop, new(-10, sectionTop + 48, -10, 0));

    /// <summary>Creates a section of the tab: a heading with a timer, and the cards below it.</summary>
    static Panel Section(float top, Lkey name, UIComponent time, UIComponent cards)
    {
        var heading = new Row { Gap = 24, Align = new(0, .5f), Children = [new TitleBoard("", 34, 200).Localized(name), time] }.Sized(height: 62);
        return new Panel { Children = [cards.In(Anchor.FillTop, new(0, 54, 0, 0)), heading.In(Anchor.FillTop)] }.In(Anchor.FillTop, new(Left, top, 0, 0));
    }
}
