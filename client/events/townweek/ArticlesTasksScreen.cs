using Corvane.Kit;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>Lists the tasks that give points for today's article.</summary>
public sealed class ArticlesTasksScreen : UIScreen, IScreenSetup<CoreEventDayData>
{
    const float Width = 1240, Gap = 18, Left = 44, Top = 188, Bottom = 42, AdHeight = 316;

    static readonly Lkey Header = "Make the news!";

    readonly Newspaper _page;
    readonly Panel _ads = new(), _person = new();

    public ArticlesTasksScreen()
    {
        _page = new(Width, Top + AdHeight) { Closing = Close };
        _page.Add(Lettering.Plain("", 66).Localized(Header).Centred().Around(Width / 2 + 60, 78, 700, 80), _person.At(54, -86), _ads.At(Left, Top));
        _page.AddRule(40, 146, Width - 80);
        var close = RoundButton.Close(Close);
        (close.Rect.Anchor, close.Rect.Position) = (Anchor.TopRight with { Pivot = new(.5f) }, new(-10, -8));
        _page.Add(close);
        Children = [_page];
    }

    /// <summary>The container of all tasks.</summary>
    public UIComponent ArticlesTasks => _ads;

    public IEnumerable<ArticlesTaskView> Tasks => [.. _ads.Object.AllBelow<ArticlesTaskView>()];

    public Task Setup(CoreEventDayData day)
    {
        _person.Object.DestroyChildren();
        if (day.Character is { } person)
            _person.Add(Icons.Image(person.icon.guid, 240).At(0, 0));
        _ads.Object.DestroyChildren();
        var tasks = day.TaskDescriptions;
        // A single task is as wide as the page.
        int columns = Math.Clamp(tasks.Length, 1, 2), rows = (tasks.Length + 1) / 2;
        var size = new Vector2((Width - 2 * Left + Gap) / columns - Gap, AdHeight);
        for (int i = 0; i < tasks.Length; i++)
            _ads.Add(new ArticlesTaskView(day, tasks[i], size, isShaded: i % 3 == 0).At(i % 2 * (size.X + Gap), i / 2 * (size.Y + Gap)));
        _ads.Rect.Size = new(Width - 2 * Left, rows * (size.Y + Gap) - Gap);
        _page.Rect.Size = new(Width, Top + _ads.Rect.Size.Y + Bottom);
        CoreEventTutorial.TryStartTasks().Forget();
        return Task.CompletedTask;
    }

    protected override void Arrange() => _page.Object.Scale = new(FitWidth(Width + 80));
}
