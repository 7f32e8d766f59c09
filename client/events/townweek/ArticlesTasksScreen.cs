using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>Lists the tasks that give points for today's article, designed as advertisements in a newspaper.</summary>
public sealed class ArticlesTasksScreen : UIScreen, IScreenSetup<CoreEventDayData>
{
    const float Width = 1240, AdHeight = 316, Gap = 18;

    static readonly Lkey Header = "Make the news!";

    /// <summary>The distances from the edges of the page to the advertisements. The headline is above them.</summary>
    static readonly Edges Margins = new(44, 188, 44, 42);

    readonly Newspaper _page;
    readonly Image _person = Icons.Image((Sprite?)null, 240);
    readonly Grid _ads = new() { Gap = new(Gap) };

    public ArticlesTasksScreen()
    {
        _page = new(Width, Margins.Height + AdHeight) { Closing = Close };
        _page.Add(
            Lettering.Plain("", 66).Localized(Header).Centred().Sized(700, 80).On(Anchor.Top, 60, 78),
            _person.In(Anchor.TopLeft, new(54, -86, 0, 0)),
            _ads.In(Anchor.Fill, Margins));
        _page.AddRule(146, margin: 40);
        _page.Add(RoundButton.Close(Close).On(Anchor.TopRight, 10, 8));
        Children = [_page];
    }

    public UIComponent ArticlesTasks => _ads;
    public IEnumerable<ArticlesTaskView> Tasks { get; private set; } = [];

    public Task Setup(CoreEventDayData day)
    {
        _person.Show(day.Character?.icon.GetSprite());
        ShowTasks(day);
        // The tutorial itself waits until the screen is open.
        CoreEventTutorial.TryStartTasks().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Shows the tasks in two columns. A single task is as wide as the page. The page gets the height that the tasks need.</summary>
    void ShowTasks(CoreEventDayData day)
    {
        int count = day.TaskDescriptions.Length;
        int columns = count > 1 ? 2 : 1, rows = (count + 1) / 2;
        var size = new Vector2((Width - Margins.Width - (columns - 1) * Gap) / columns, AdHeight);
        // With up to four tasks, every third one being shaded gives a chessboard.
        Tasks = [.. day.TaskDescriptions.Select((task, index) => new ArticlesTaskView(day, task, size, isShaded: index % 3 == 0))];
        _ads.Columns = columns;
        _ads.CellSize = size;
        _ads.Refill(Tasks);
        _page.Rect.Size = new(Width, Margins.Height + rows * AdHeight + (rows - 1) * Gap);
    }
}
