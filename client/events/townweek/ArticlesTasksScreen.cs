using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>Lists the tasks that give points for today's article, designed as advertisements in a newspaper.</summary>
public sealed class ArticlesTasksScreen : UIScreen, IScreenSetup<CoreEventDayData>
{
    const float Width = 1240, Gap = 18, Left = 44, Top = 188, Bottom = 42, AdHeight = 316;

    static readonly Lkey Header = "Make the news!";

    readonly Newspaper _page;
    readonly Panel _person = new();
    readonly Grid _ads = new() { Gap = new(Gap) };

    public ArticlesTasksScreen()
    {
        _page = new(Width, Top + AdHeight) { Closing = Close };
        _page.Add(
            Lettering.Plain("", 66).Localized(Header).Centred().Sized(700, 80).On(Anchor.Top, 60, 78),
            _person.In(Anchor.TopLeft, new(54, -86, 0, 0)),
            _ads.In(Anchor.TopLeft, new(Left, Top, 0, 0)));
        _page.AddRule(146, margin: 40);
        _page.Add(RoundButton.Close(Close).On(Anchor.TopRight, 10, 8));
        Children = [_page];
    }

    public UIComponent ArticlesTasks => _ads;
    public IEnumerable<ArticlesTaskView> Tasks => [.. _ads.Object.AllBelow<ArticlesTaskView>()];

    public Task Setup(CoreEventDayData day)
    {
        _person.Object.DestroyChildren();
        if (day.Character is { } person)
            _person.Add(Icons.Image(person.icon.guid, 240).In(Anchor.TopLeft));
        ShowTasks(day);
        CoreEventTutorial.TryStartTasks().Forget();
        return Task.CompletedTask;
    }

    protected override void Arrange() => _page.Object.Scale = new(FitWidth(Width + 80));

    /// <summary>Shows the tasks in two columns. A single task is as wide as the page. The page gets the height that the tasks need.</summary>
    void ShowTasks(CoreEventDayData day)
    {
        var tasks = day.TaskDescriptions;
        int columns = Math.Clamp(tasks.Length, 1, 2), rows = (tasks.Length + 1) / 2;
        float width = Width - 2 * Left, height = rows * (AdHeight + Gap) - Gap;
        _ads.Columns = columns;
        _ads.CellSize = new((width + Gap) / columns - Gap, AdHeight);
        _ads.Sized(width, height);
        // With up to four tasks, every third one being shaded gives a chessboard.
        _ads.Refill(tasks.Select((task, index) => new ArticlesTaskView(day, task, _ads.CellSize, isShaded: index % 3 == 0)));
        _page.Rect.Size = new(Width, Top + height + Bottom);
    }
}
