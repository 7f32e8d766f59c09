/*
 * Tests a list that scrolls sideways page by page, through code, drags, arrows or dots. The
 * constructor fills it with five pages; the tests then move it, let any animation run, and check
 * the index and the visible pages. A handler counts the Changed events, which come once per
 * finished drag or smooth scroll, but not for a direct ScrollTo.
 */
namespace Corvane.Client.Tests;

public sealed class SwipeListTests : IDisposable
{
    readonly Stage _stage = new();
    readonly DotScrollbar _dots = new() { Rect = { Position = new(0, -200) } };
    readonly SwipeList _list;
    readonly EventManager.Handler<CustomList.Changed> _count;
    int _rests;

    public SwipeListTests()
    {
        _list = new SwipeList(() => new Page { Rect = { Size = new(300, 200) } }, _dots);
        // The handler is kept in a field because Dispose has to remove the same delegate from the
        // shared event manager.
        _count = _ => _rests++;
        EventManager.Instance.AddHandler(_count);
        _stage.Show(_list);
        _stage.Show(_dots);
        _list.SetData(["a", "b", "c", "d", "e"]);
        _stage.App.Frames();
    }

    public void Dispose()
    {
        EventManager.Instance.RemoveHandler(_count);
        _stage.Dispose();
    }

    [Fact]
    public void PageAndItsNeighboursAreVisible()
    {
        Assert.Equal("a b", Shown());
        _list.ScrollTo("d");
        Assert.Equal("c d e", Shown());
        // ScrollTo returns the index it was given, 9, while the list itself stops at the last
        // page, 4.
        Assert.Equal((9, 4), (_list.ScrollTo(9), _list.index));
        Assert.Equal("d e", Shown());
        Assert.Equal((600, 300), (_list.Rect.Width, _list.Children[^1].Rect.Width));
    }

    [Fact]
    public void ListThatLosesItsVisiblePagesShowsTheLastRemainingOne()
    {
        _list.ScrollTo("e");
        _list.SetData(["a", "b"]);
        Assert.Equal((1, "a b"), (_list.index, Shown()));
    }

    /// <summary>The player drags the third page, and then moves back a little before the release. 600 UI units are one page.</summary>
    /// <param name="distance">The distance of the drag, in UI units. To the left if negative.</param>
    /// <param name="back">The distance of the movement back, in UI units.</param>
    /// <param name="page">The index of the page that is visible in the end.</param>
    [Theory]
    [InlineData(-200, 0, 3)]
    [InlineData(200, 0, 1)]
    [InlineData(-200, 40, 2)]
    [InlineData(-400, 0, 3)]
    public void DragScrollsToThePageInItsDirection(float distance, float back, int page)
    {
        _list.ScrollTo(2);
        _stage.App.Frames();
        var from = _list.Rect.ScreenAt(.5f, .5f);
        _stage.App.Drag(5, from, from + new Vector2(distance, 0), from + new Vector2(distance + back, 0));
        _stage.App.Advance(2);
        // One event comes even if the list falls back to the page it started from, as with -200
        // and 40. A drag of -400 moves only one page, like -200.
        Assert.Equal((page, 1), (_list.index, _rests));
    }

    [Fact]
    public void ArrowsEndAtTheLastPageAndDotsGoAnywhere()
    {
        Assert.False(_list.SwipeLeft());
        Assert.True(_list.SwipeRight());
        _stage.App.Advance(1);
        Assert.Equal("a b c", Shown());

        // Index -1 leads to the last page, 4, instead of being limited to the first.
        _list.SmoothScrollTo(-1);
        _stage.App.Advance(2);
        Assert.Equal((4, "d e"), (_list.index, Shown()));
        Assert.False(_list.SwipeRight());
        _stage.App.Click(_dots.Children[0].Children[1].Rect);
        _stage.App.Advance(2);
        // The three events are the swipe to the right, the scroll to the last page and the click
        // on a dot. The refused swipes at both ends add none.
        Assert.Equal((1, 1, 3), (_list.index, _dots.active, _rests));

        // An index after the last page scrolls to the last page.
        _list.SmoothScrollTo(17);
        _stage.App.Advance(2);
        Assert.Equal((4, 4), (_list.index, _rests));
    }

    [Fact]
    public void ScrollingToARemovedPageEndsAtAnExistingOne()
    {
        _list.SetData(["a", "b"]);
        var position = PlaceOf("a");
        _list.SmoothScrollTo(1);
        // The scroll has run for only three frames when its target disappears. Page "a" must end
        // exactly where it was, with one event.
        _stage.App.Frames(3);
        _list.SetData(["a"]);
        _stage.App.Advance(2);
        Assert.Equal((0, "a", position, 1), (_list.index, Shown(), PlaceOf("a"), _rests));
    }

    [Fact]
    public void SinglePageCantBeScrolled()
    {
        _list.SetData(["a"]);
        var from = _list.Rect.ScreenAt(.5f, .5f);
        _stage.App.Drag(5, from, from - new Vector2(300, 0));
        _stage.App.Advance(1);
        Assert.Equal((0, 0, false), (_list.index, _rests, _list.SwipeRight()));
    }

    /// <summary>
    /// A page starts at .5, swings out to .1 or .9 at one step, and comes back to .25 or .75 at
    /// two.
    /// </summary>
    [Theory]
    [InlineData(0, .5f)]
    [InlineData(-2, .25f)]
    [InlineData(2, .75f)]
    [InlineData(-1, .1f)]
    [InlineData(1, .9f)]
    public void PagesMoveBackBeforeOthersPass(float progress, float position) =>
        Assert.Equal(position, SwipeList.BouncyPosition(progress, .25f, .1f), 5);

    Vector2 PlaceOf(string page) => _list.Children.Single(shown => shown.Get<Page>()!.Text == page).Rect.ScreenAt(.5f, .5f);

    /// <summary>
    /// Sorted by text, so the result tells which pages are visible but not their order on the
    /// screen.
    /// </summary>
    string Shown() => string.Join(' ', _list.Children.Where(page => page.Active).Select(page => page.Get<Page>()!.Text).Order());

    sealed class Page : UIComponent, IDataView<string>
    {
        public Page() => With = [new Image()];

        public string Text { get; private set; } = "";

        public void SetData(string data) => Text = data;
    }
}
