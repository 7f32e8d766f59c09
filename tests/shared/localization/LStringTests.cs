/*
 * Checks how numbers become text, how added characters are stored, and how a change of a value
 * travels through composed texts to a Listener. The tests on listeners count its calls, so they
 * also notice superfluous or lost notifications.
 */
namespace Corvane.Tests;

public class LStringTests
{
    [Theory]
    [InlineData(0, "0"), InlineData(1000, "1 000"), InlineData(1234567, "1 234 567"), InlineData(-5000000, "-5 000 000")]
    public void NumbersAreGroupedInThousands(int number, string expected) => Assert.Equal(expected, ((LString)number).ToString());

    [Fact]
    public void NumbersAreShownWithLimitsAndFractions()
    {
        // Only a number above the limit is cut: 120 becomes "99+", but 99 stays as it is.
        Assert.Equal(["99+", "99", "-3"], new[] { new LintMax(120, 99), new LintMax(99, 99), new LintMax(-3, 0) }.Select(text => text.ToString()));
        Assert.Equal(["1.5", "2", "0.1"], new[] { 1.5f, 2, 0.1f }.Select(number => new Lfloat(number).ToString()));
    }

    [Fact]
    public void TextWithAddedCharactersNeverNests()
    {
        var text = (LString)"abc" + '!';
        var more = '(' + (text + '?');
        Assert.Equal(("abc!", "(abc!?"), (text.ToString(), more.ToString()));
        // Adding characters to a decorated text keeps the same source object instead of wrapping
        // the decorated text again.
        Assert.Same(((LStringDecorated)text).source, ((LStringDecorated)more).source);
    }

    [Fact]
    public void TextObservesItsValuesOnlyWhileItHasListeners()
    {
        var number = new LMfloat(1);
        var text = new LConcat([(LString)"x", number + '!']);
        var listener = new Listener();
        text.Subscribe(listener);
        // The second subscription counts separately, so one change gives two calls and each
        // subscription needs its own Unsubscribe.
        text.Subscribe(listener);
        number.SetValue(2);
        Assert.Equal((2, "x2!"), (listener.Calls, text.ToString()));

        text.Unsubscribe(listener);
        // Setting the same value again still notifies the one subscription that is left, which
        // makes three calls.
        number.SetValue(2);
        text.Unsubscribe(listener);
        number.SetValue(3);
        Assert.Equal(3, listener.Calls);
        Assert.False(number.subscribed);
    }

    [Fact]
    public void TextFollowsOnlyItsCurrentValue()
    {
        var first = new LMfloat(1);
        var second = new LMfloat(2);
        var text = (LParamString<LString>)new Lkey<LString>("key", "[n]")[first];
        var listener = new Listener();
        text.Subscribe(listener);
        first.SetValue(5);
        text.SetData(second);
        first.SetValue(6);
        second.SetValue(7);
        ((LString)text).SetData(1.5f); // A number instead of a text is ignored.
        // The three calls come from first = 5, the switch to second, and second = 7. Setting first
        // to 6 no longer counts.
        Assert.Equal(3, listener.Calls);
    }
}
