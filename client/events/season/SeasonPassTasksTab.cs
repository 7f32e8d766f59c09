namespace Corvane.Gui.Events;

/// <summary>The tab with the season's tasks: the daily ones above, the long-term ones below.</summary>
/// <remarks>This part arranges the tab. The other two show the daily and the long-term tasks, and replace finished ones with new ones.</remarks>
public sealed partial class SeasonPassTasksTab : SeasonPassBaseTab
{
    const float Left = 26;

    /// <summary>The upper edges of the two sections' headings, from the top of the tab.</summary>
    const float DailyTop = 124, LongTermTop = 454;

    /// <summary>The distances from the upper edge of a heading to the wire behind it, and to the cards that hang from the wire.</summary>
    const float WireBelow = 48, CardsBelow = 54;

    static readonly Lkey Today = "Today";
    static readonly Lkey AllSeason = "All season";
    static readonly Lkey<LString> NewOnes = "New ones in [0]";
    static readonly Lkey Enough = "Two a day is plenty.";

    readonly SeasonPassTaskTooltip _taskTooltip = new();

    public SeasonPassTasksTab()
    {
        _longTermTimerPill = new(50, LongTimer);
        LongRow = new() { Horizontal = true, With = [new TouchArea()], Content = _longTermQuestViews.container.Rect };
        Children =
        [
            Wire(DailyTop),
            Wire(LongTermTop),
            DailyRow.In(Anchor.TopLeft, new(Left, DailyTop + CardsBelow, 0, 0)),
            // Slightly higher than the cards, so that it doesn't cut off their shadows.
            LongRow.Sized(height: 272).In(Anchor.FillTop, new(Left, LongTermTop + CardsBelow, 0, 0)),
            Heading(DailyTop, Today, new Pill(50, DailyTimer)),
            Heading(LongTermTop, AllSeason, _longTermTimerPill),
            // The character sits to the right of the daily tasks, and leaves room for three of them.
            Icons.Image("victoria", 250).In(Anchor.TopLeft, new(920, 196, 0, 0)),
            new Bubble(Lettering.Sentence("", 28).Localized(Enough).WrappedAt(116)) { TailFrom = new(0, .6f) }.In(Anchor.TopLeft, new(1142, 240, 0, 0)),
            _taskTooltip
        ];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Tasks;

    public IEnumerable<SeasonPassQuestView> Cards => _dailyQuestViews.Elements.Concat(_longTermQuestViews.Elements);

    public void ShowTooltip(SeasonPassQuestView card) => _taskTooltip.ShowTooltip(card);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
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

    /// <summary>Lets the points of finished tasks fly to the progress bar, and replaces the tasks with new ones. The player already has the points.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        var longTermQuests = _longTermQuestViews.Elements.Select(card => card.data).OfType<SeasonPassQuestView.Data>();
        // Only one day's tasks are visible, but all days can have finished ones.
        var dailyQuests = _dailyQuests.SelectMany(day => day);
        using var finished = new SeasonPassFinishedQuests(longTermQuests.Concat(dailyQuests), () => IsLeft(leaving));
        await UpdateDailyQuests(progress, finished);
        if (!finished.IsLeft)
            await UpdateLongTermQuests(progress, finished);
    }

    static SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> CreateList() =>
        new(() => new SeasonPassQuestView()) { container = new Row { Gap = 24, FitsWidth = true, FitsHeight = true } };

    /// <summary>Creates the wire from which the cards of a section hang.</summary>
    static ShapeImage Wire(float top) => new GarlandShape(1).Drawn().Sized(height: 12).In(Anchor.FillTop, new(-10, top + WireBelow, -10, 0));

    static Row Heading(float top, Lkey name, UIComponent time) => new Row
    {
        Gap = 24,
        Align = new(0, .5f),
        Children = [new TitleBoard("", 34, 200).Localized(name), time]
    }.Sized(900, 62).In(Anchor.TopLeft, new(Left, top, 0, 0));
}
