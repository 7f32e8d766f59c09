using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how horizontal lists tell clicks, scrolling and dragged cards apart.</summary>
public sealed class HorizontalListGestureTests : IDisposable
{
    readonly Stage _stage = new();
    readonly CardList _list;

    public HorizontalListGestureTests() => _list = CardList.Show(_stage, count: 20, width: 600);

    TestApp App => _stage.App;

    Vector2 TopOfList => _list.Rect.ScreenAt(.5f, 1);

    public void Dispose() => _stage.Dispose();

    /// <summary>Drags the pointer from the centre of the third card. Only a drag upwards pulls the card out of the list.</summary>
    /// <param name="x">The distance to the right, in pixels.</param>
    /// <param name="y">The distance upwards, in pixels.</param>
    /// <param name="expected">The events that the list reports, with the index of the card.</param>
    [Theory]
    [InlineData(0, 0, "click 2")]
    [InlineData(-60, 10, "scroll")]
    [InlineData(0, -60, "scroll")]
    [InlineData(20, 60, "take 2, drop")]
    public void GestureClicksScrollsOrDragsACard(float x, float y, string expected)
    {
        var events = new List<string>();
        _list.scroll.OnTap = e => events.Add($"click {GetIndex(e)}");
        _list.scroll.OnBeginScroll = _ => events.Add("scroll");
        _list.scroll.OnBeginItemDrag = e => events.Add($"take {GetIndex(e)}");
        _list.scroll.OnEndItemDrag = _ => events.Add("drop");

        var from = _list.GetCenter(2);
        App.Drag(4, from, from + new Vector2(x, y));
        Assert.Equal(expected, string.Join(", ", events));
    }

    /// <summary>A second finger pulls at another card, and is lifted first. The list ignores it.</summary>
    [Fact]
    public void CardFollowsOnlyTheFingerThatHasTakenIt()
    {
        var events = RecordDrags();
        PullWithFinger(1);
        PullWithFinger(2);
        App.Lift(2);
        App.Touch(1, TopOfList);
        App.Lift(1);
        Assert.Equal(["1 takes", "1 drags", "1 drops"], events);
    }

    [Fact]
    public void SecondFingerCantTakeOverADroppedCard()
    {
        var events = RecordDrags();
        PullWithFinger(1);
        PullWithFinger(2);
        App.Lift(1);
        App.Touch(2, TopOfList);
        App.Lift(2);
        Assert.Equal(["1 takes", "1 drops"], events);
    }

    [Fact]
    public void ListHiddenDuringAPressAcceptsTheNextClick()
    {
        int clicks = 0;
        _list.scroll.OnTap = _ => clicks++;
        var card = _list.GetCenter(0);
        App.Press(card);
        _list.Object.Active = false;
        App.Release();
        _list.Object.Active = true;
        App.Click(card);
        Assert.Equal(1, clicks);
    }

    /// <summary>Tutorials disable scrolling while they ask the player to drag a card. Then a horizontal drag takes the card, too.</summary>
    [Fact]
    public void HorizontalDragTakesACardWhileScrollingIsDisabled()
    {
        int taken = 0, scrolled = 0;
        _list.scroll.OnBeginItemDrag = _ => taken++;
        _list.scroll.OnBeginScroll = _ => scrolled++;
        var before = HorizontalScrollRectEx.ScrollLocked;
        using var end = new Finally(() => HorizontalScrollRectEx.ScrollLocked = before);
        HorizontalScrollRectEx.ScrollLocked = () => true;

        var from = _list.Rect.ScreenAt(.5f, .5f);
        App.Drag(4, from, from - new Vector2(80, 0));
        Assert.Equal(1, taken);
        Assert.Equal(0, scrolled);
    }

    /// <summary>Returns a list of the drags that will happen, each with the number of the finger.</summary>
    List<string> RecordDrags()
    {
        var events = new List<string>();
        _list.scroll.OnBeginItemDrag = e => events.Add($"{e.Pointer} takes");
        _list.scroll.OnItemDrag = e => events.Add($"{e.Pointer} drags");
        _list.scroll.OnEndItemDrag = e => events.Add($"{e.Pointer} drops");
        return events;
    }

    /// <summary>Puts a finger on a card of its own, and moves the finger upwards.</summary>
    void PullWithFinger(int finger)
    {
        var from = _list.GetCenter(finger);
        App.Touch(finger, from);
        App.Touch(finger, from + new Vector2(0, 60));
    }

    /// <summary>Returns the index of the card at which a gesture began.</summary>
    int GetIndex(PointerEvent gesture)
    {
        _list.GetDragView(gesture, precise: false, out int index);
        return index;
    }
}
