/*
 * Checks a dictionary that keeps its entries in order and can be changed by key or by position.
 * The tests change _abc and compare its whole content as text, such as "a1 b2 c3", so that a wrong
 * order, key or value shows up. xUnit creates a new instance for each test, so each one starts
 * with these three entries.
 */
namespace Corvane.Tests;

public class OrderedDictionaryTests
{
    readonly OrderedDictionary<string, int> _abc = new() { { "a", 1 }, { "b", 2 }, { "c", 3 } };

    [Fact]
    public void KeysKeepTheirOrder()
    {
        // Writing to an existing key keeps its place, while a new key goes to the end.
        _abc["b"] = 20;
        _abc["d"] = 4;
        Assert.Equal("a1 b20 c3 d4", Text());
        _abc.Remove("b");
        _abc.Add("b", 5);
        Assert.Equal("a1 c3 d4 b5", Text());
        // From a c d b, Insert gives e a c d b, SetAt replaces a with f, and RemoveAt drops c.
        _abc.Insert(0, new("e", 6));
        _abc.SetAt(1, new("f", 7));
        _abc.RemoveAt(2);
        Assert.Equal("e6 f7 d4 b5", Text());
        Assert.False(_abc.ContainsKey("a") || _abc.ContainsKey("c"));
    }

    [Fact]
    public void AFailedChangeChangesNothing()
    {
        Assert.Throws<ArgumentException>(() => _abc.Add("a", 9));
        Assert.Throws<ArgumentException>(() => _abc.Insert(1, new("c", 9)));
        Assert.Throws<ArgumentOutOfRangeException>(() => _abc.Insert(4, new("d", 9)));
        Assert.Throws<ArgumentException>(() => _abc.SetAt(0, new("b", 9)));
        Assert.Throws<ArgumentOutOfRangeException>(() => _abc.RemoveAt(3));
        Assert.Throws<KeyNotFoundException>(() => _abc["d"]);
        // Removing a pair needs the value to match too, and a has the value 1.
        Assert.False(_abc.Remove(new KeyValuePair<string, int>("a", 9)));
        Assert.Equal("a1 b2 c3", Text());
    }

    [Fact]
    public void AnyChangeInvalidatesEnumerators()
    {
        // The writes run one after the other on the same dictionary. Setting a to the value it
        // already has and clearing an empty dictionary must count as changes too.
        Action<OrderedDictionary<string, int>>[] writes =
            [map => map["a"] = 1, map => map.Add("d", 4), map => map.SetAt(0, new("a", 2)), map => map.RemoveAt(0), map => map.Clear(), map => map.Clear()];
        foreach (var write in writes)
        {
            using IEnumerator<string> keys = _abc.Keys.GetEnumerator();
            write(_abc);
            Assert.Throws<InvalidOperationException>(() => keys.MoveNext());
        }

        using IEnumerator<int> values = _abc.Values.GetEnumerator();
        // A failed Remove isn't a change, so MoveNext doesn't throw. It returns false because the
        // dictionary is empty by now.
        Assert.False(_abc.Remove("none") || values.MoveNext());
    }

    [Theory]
    [InlineData(5, 3, "The array is not big enough to hold the collection entries. (Parameter 'array')")]
    [InlineData(5, 5, "The index cannot be greater than the length of the array. (Parameter 'index')")]
    [InlineData(5, -1, "The index cannot be less than zero. (Parameter 'index')")]
    public void KeysAreReadOnlyAndCheckTheTargetOfACopy(int length, int start, string error)
    {
        var keys = (ICollection<string>)_abc.Keys;
        string[] target = new string[length];
        Assert.Equal(error, Assert.ThrowsAny<ArgumentException>(() => keys.CopyTo(target, start)).Message);
        // The arguments are checked before the first key is written, so a refused copy leaves the
        // target empty.
        Assert.All(target, Assert.Null);
        Assert.Equal("The collection is read only.", Assert.Throws<NotSupportedException>(() => keys.Add("d")).Message);

        keys.CopyTo(target, 2);
        Assert.Equal("--abc", string.Concat(target.Select(key => key ?? "-")));
    }

    string Text() => string.Join(' ', _abc.Select(pair => pair.Key + pair.Value));
}
