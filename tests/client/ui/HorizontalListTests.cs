using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how horizontal lists arrange their cards, and that only items near the visible area have cards.</summary>
public sealed class HorizontalListTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <param name="lines">The number of cards in a column.</param>
    /// <param name="fromTop">Whether columns are filled from the top. Otherwise they are filled from the bottom.</param>
    /// <param name="widths">The widths of the cards.</param>
    /// <param name="positions">The expected position of each card: x and y of its lower left corner.</param>
    /// <param name="width">The expected width of the content.</param>
    [Theory]
    [InlineData(1, false, new[] { 100, 150, 100 }, "0,0 110,0 270,0", 370)]
    [InlineData(2, true, new[] { 100, 100, 100, 100, 100 }, "0,60 0,0 110,60 110,0 220,60", 320)]
    [InlineData(2, false, new[] { 100, 100, 100 }, "0,0 0,60 110,0", 210)]
    [InlineData(1, false, new int[0], "", 0)]
    public void ItemsAreArrangedInColumns(int lines, bool fromTop, int[] widths, string positions, float width)
    {
        var list = _stage.Show(new CardList { lineCount = lines, linesFromTop = fromTop, lineHeight = 50, lineSpacing = 10, Rect = { Size = new(600, 200) } });
        list.SetData(widths);
        _stage.App.Frames();

        var corners = list.GetVisibleViews().Select(card => card.Rect.Position);
        Assert.Equal(positions, string.Join(' ', corners.Select(corner => $"{corner.X},{corner.Y}")));
        Assert.Equal(width, list.scroll.Content!.PreferredWidth);
    }

    /// <summary>Three cards fit into the list. One more exists on each side, so that it can become visible at any time.</summary>
    [Fact]
    public void OnlyItemsNearTheVisibleAreaHaveCards()
    {
        var list = CardList.Show(_stage, count: 1000, width: 3 * CardList.CardDistance);
        Assert.Equal([0, 1, 2, 3], list.Indices);

        // In the middle, two cards are only partly visible.
        ScrollTo(list, .5f);
        Assert.Equal([497, 498, 499, 500, 501, 502], list.Indices);
        ScrollTo(list, 1);
        Assert.Equal([996, 997, 998, 999], list.Indices);
        Assert.All(list.GetVisibleViewIndex(), card => Assert.Equal(card.Index * CardList.CardDistance, card.View.Rect.Position.X));
        Assert.InRange(list.CreatedCards, 4, 6);
    }

    [Fact]
    public void CardsFollowTheWidthOfTheListAndItsItems()
    {
        var list = CardList.Show(_stage, count: 1000, width: 3 * CardList.CardDistance);
        ScrollTo(list, 1);
        list.Rect.Size = new(9 * CardList.CardDistance, 200);
        _stage.App.Frames(2);
        Assert.Equal(10, list.Indices.Length);

        list.SetEqualCards(1);
        _stage.App.Frames(2);
        Assert.Equal([0], list.Indices);
        Assert.Single(list.scroll.Content!.Object.Children, card => card.Active);
    }

    [Fact]
    public void ScrollingAllocatesNothing()
    {
        var list = CardList.Show(_stage, count: 1000, width: 600);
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

    /// <param name="list">The list to scroll.</param>
    /// <param name="position">The new position, from 0 at the left end to 1 at the right end.</param>
    void ScrollTo(CardList list, float position)
    {
        list.scroll.Value = new(position, 1);
        _stage.App.Frames(2);
    }
}
