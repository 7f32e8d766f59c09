using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class HorizontalListTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(1, false, new[] { 100, 150, 100 }, "0,0 110,0 270,0", 370)]
    [InlineData(2, true, new[] { 100, 100, 100, 100, 100 }, "0,60 0,0 110,60 110,0 220,60", 320)]
    [InlineData(2, false, new[] { 100, 100, 100 }, "0,0 0,60 110,0", 210)]
    [InlineData(1, false, new int[0], "", 0)]
    public void ItemsAreArrangedInColumns(int lines, bool fromTop, int[] widths, string positions, float width)
    {
        var list = _stage.Show(new Cards { lineCount = lines, linesFromTop = fromTop, lineHeight = 50, lineSpacing = 10, Rect = { Size = new(600, 200) } });
        list.SetData(widths);
        _stage.App.Frames();

        Assert.Equal(positions, string.Join(' ', list.GetVisibleViews().Select(card => $"{card.Rect.Position.X},{card.Rect.Position.Y}")));
        Assert.Equal(width, list.scroll.Content!.PreferredWidth);
    }

    [Fact]
    public void OnlyVisibleItemsHaveCards()
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(300, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 1000)]);
        _stage.App.Frames();
        Assert.Equal([0, 1, 2, 3], Visible(list));

        // None of the first cards is visible any more.
        list.scroll.Value = new(.5f, 1);
        _stage.App.Frames(2);
        Assert.Equal([497, 498, 499, 500, 501, 502], Visible(list));
        list.scroll.Value = new(1, 1);
        _stage.App.Frames(2);
        Assert.Equal([996, 997, 998, 999], Visible(list));
        Assert.All(list.GetVisibleViewIndex(), card => Assert.Equal(card.Index * 100, card.View.Rect.Position.X));
        Assert.InRange(list.Made, 4, 6);

        // A wider list shows more cards.
        list.Rect.Size = new(900, 200);
        _stage.App.Frames(2);
        Assert.Equal(10, Visible(list).Length);
        list.SetData([90]);
        _stage.App.Frames(2);
        Assert.Equal([0], Visible(list));
        Assert.Single(list.scroll.Content!.Object.Children, card => card.Active);
    }

    [Fact]
    public void ScrollingAllocatesNothing()
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(600, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 1000)]);
        Assert.Equal(0, Allocations.Measure(() =>
        {
            for (int i = 0; i < 200; i++)
            {
                list.scroll.Value = new(i / 200f, 1);
                _stage.App.Frames();
            }
        }));
        _stage.App.Frames(2);
        Assert.Equal(0, _stage.App.LastFrame.LayoutPasses);
    }

    /// <summary>Drags the pointer from the centre of the third card. Only a drag upwards pulls the card out of the list.</summary>
    /// <param name="x">The distance to the right, in pixels.</param>
    /// <param name="y">The distance upwards, in pixels.</param>
    /// <param name="expected">The events that the list reports, with the index of the card.</param>
    [Theory]
    [InlineData(0, 0, "tap 2")]
    [InlineData(-60, 10, "scrolls")]
    [InlineData(0, -60, "scrolls")]
    [InlineData(20, 60, "takes 2, drops")]
    public void GestureClicksScrollsOrDragsACard(float x, float y, string expected)
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(600, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 20)]);
        _stage.App.Frames();
        var events = new List<string>();
        list.scroll.OnTap = e => events.Add($"tap {Dragged(list, e)}");
        list.scroll.OnBeginScroll = _ => events.Add("scrolls");
        list.scroll.OnBeginItemDrag = e => events.Add($"takes {Dragged(list, e)}");
        list.scroll.OnEndItemDrag = _ => events.Add("drops");

        var from = list.GetVisibleViews().ElementAt(2).Rect.ScreenAt(.5f, .5f);
        _stage.App.Drag(4, from, from + new Vector2(x, y));
        Assert.Equal(expected, string.Join(", ", events));
    }

    /// <param name="liftsFirst">Whether the finger that drags the card is lifted before the other one.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void SecondFingerDoesntAffectADraggedCard(bool liftsFirst)
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(600, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 20)]);
        _stage.App.Frames();
        var events = new List<string>();
        list.scroll.OnBeginItemDrag = e => events.Add($"{e.Pointer} takes");
        list.scroll.OnItemDrag = e => events.Add($"{e.Pointer} drags");
        list.scroll.OnEndItemDrag = e => events.Add($"{e.Pointer} drops");

        for (int finger = 1; finger <= 2; finger++)
        {
            var from = list.GetVisibleViews().ElementAt(finger).Rect.ScreenAt(.5f, .5f);
            _stage.App.Touch(finger, from);
            _stage.App.Touch(finger, from + new Vector2(0, 60));
        }
        _stage.App.Lift(liftsFirst ? 1 : 2);
        _stage.App.Touch(liftsFirst ? 2 : 1, list.Rect.ScreenAt(.5f, 1));
        _stage.App.Lift(liftsFirst ? 2 : 1);
        Assert.Equal(liftsFirst ? ["1 takes", "1 drops"] : ["1 takes", "1 drags", "1 drops"], events);
    }

    [Fact]
    public void ListHiddenDuringAPressAcceptsTheNextClick()
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(600, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 20)]);
        _stage.App.Frames();
        int taps = 0;
        list.scroll.OnTap = _ => taps++;
        var card = list.GetVisibleViews().First().Rect.ScreenAt(.5f, .5f);
        _stage.App.Press(card);
        list.Object.Active = false;
        _stage.App.Release();
        list.Object.Active = true;
        _stage.App.Click(card);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void TutorialCanDisableScrolling()
    {
        var list = _stage.Show(new Cards { Rect = { Size = new(600, 200) } });
        list.SetData([.. Enumerable.Repeat(90, 20)]);
        _stage.App.Frames();
        int taken = 0;
        list.scroll.OnBeginItemDrag = _ => taken++;
        var before = HorizontalScrollRectEx.ScrollLocked;
        HorizontalScrollRectEx.ScrollLocked = () => true;
        try
        {
            var from = list.Rect.ScreenAt(.5f, .5f);
            _stage.App.Drag(4, from, from - new Vector2(80, 0));
            Assert.Equal(1, taken);
        }
        finally
        {
            HorizontalScrollRectEx.ScrollLocked = before;
        }
    }

    static int Dragged(Cards list, PointerEvent e)
    {
        list.GetDragView(e, precise: false, out int index);
        return index;
    }

    static int[] Visible(Cards list) => [.. list.GetVisibleViewIndex().Select(card => card.Index)];

    sealed class Cards : HorizontalScrollableList<int, Card>
    {
        public int Made { get; private set; }

        protected override float GetWidth(int item) => item;

        protected override Card Instantiate()
        {
            Made++;
            return new();
        }
    }

    sealed class Card : UIComponent, IDataView<int>
    {
        readonly Label _text = new();

        public Card()
        {
            Rect.Size = new(0, 50);
            With = [new Image()];
            Children = [_text];
        }

        public void SetData(int data) => _text.Show($"{data}");
    }
}
