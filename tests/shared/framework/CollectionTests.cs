using System.Collections;
using System.Globalization;

namespace Corvane.Tests;

/// <summary>Checks the collections that profiles store, and how they notify listeners of changed keys.</summary>
public class CollectionTests
{
    readonly Scores _scores = new() { ["a"] = 1, ["b"] = 2, ["c"] = 3 };

    /// <summary>Forgets that the scores are new.</summary>
    public CollectionTests() => _scores.TakeChangedKeys();

    /// <param name="document">The document that replaces the scores of a, b and c.</param>
    /// <param name="keys">The keys of the collection afterwards.</param>
    /// <param name="changedKeys">The keys whose listeners are notified, in this order.</param>
    [Theory]
    [InlineData("{ b : 2, d : 4 }", new[] { "b", "d" }, new[] { "d", "a", "c" })] // Removed keys come last.
    [InlineData("{ a : 1, c : 5, b : 2 }", new[] { "a", "b", "c" }, new[] { "c" })]
    [InlineData("{ a : 1, b : 2, c : 3, d : 0 }", new[] { "a", "b", "c", "d" }, new string[0])] // A new key with the default value doesn't count.
    public void ReadingADocumentRecordsTheChangedKeys(string document, string[] keys, string[] changedKeys)
    {
        _scores.MarkAsChanged("before");
        bool isChanged = Read(document);
        Assert.Equal(keys, _scores.Keys);
        Assert.Equal(changedKeys, _scores.TakeChangedKeys());
        Assert.Equal(changedKeys.Length > 0, isChanged);
    }

    /// <summary>If the whole object is new, its listeners are notified anyway.</summary>
    [Fact]
    public void ReadingANewObjectRecordsOnlyRemovedKeys()
    {
        Assert.True(Read("{ a : 5, b : 2 }", isNew: true));
        Assert.Equal(["a", "b"], _scores.Keys);
        Assert.Equal(["c"], _scores.TakeChangedKeys());
    }

    [Fact]
    public void ValueOfAnotherTypeLeavesTheCollectionAsItIs()
    {
        _scores.MarkAsChanged("before");
        Assert.False(Read("[1]"));
        Assert.Equal(["a", "b", "c"], _scores.Keys);
        Assert.Equal(["before"], _scores.TakeChangedKeys());
    }

    [Fact]
    public void ListenersOfKeysAreNotifiedBeforeThoseOfTheWholeCollection()
    {
        var heard = new List<string>();
        var all = new Handler(() => heard.Add("all"));
        _scores.AddListener(all);
        _scores.AddListener(all); // Has no effect, because the listener is already there.
        _scores.AddListener("a", new Handler(() => heard.Add("a")));
        _scores.AddListener("b", new Handler(() => heard.Add("b")));

        _ = _scores["b"]; // Reading isn't a change.
        _scores["a"] = 1;
        _scores.ChangeElements();
        _scores.ChangeElements();
        Assert.Equal(["a", "all"], heard);

        _scores.RemoveListener(all);
        _scores.Clear();
        _scores.ChangeElements();
        Assert.Equal(["a", "all", "a", "b"], heard);
    }

    [Fact]
    public void FailingListenerPreventsOnlyFurtherListenersOfItsKey()
    {
        var heard = new List<string>();
        var failing = new Handler(() => throw new InvalidOperationException("No screen."));
        _scores.AddListener("a", new Handler(() => heard.Add("a")));
        _scores.AddListener("b", failing);
        _scores.AddListener("b", new Handler(() => heard.Add("b")));
        _scores.AddListener(new Handler(() => heard.Add("all")));

        var log = TestLog.Capture();
        _ = _scores["b", readOnly: false];
        _scores["a"] = 1;
        _scores.ChangeElements();
        Assert.Equal(["a", "all"], heard);
        Assert.Equal(["No screen."], log);

        _scores.RemoveListener("b", failing);
        _scores.MarkAsChanged("b");
        _scores.ChangeElements();
        Assert.Equal(["a", "all", "b", "all"], heard);
    }

    [Theory, InlineData(""), InlineData("sv-SE"), InlineData("fa-IR")]
    public void CollectionKeysAreStoredAlikeInEveryCulture(string culture)
    {
        AssertStoredAs("""{ "-3" : 1, "12" : 2 }""", new SceneIdCollection<int> { [(SceneId)(-3)] = 1, [(SceneId)12] = 2 }, culture);
        AssertStoredAs("""{ "First" : 1, "-7" : 2 }""", new EnumStringCollection<Key, int> { [Key.First] = 1, [(Key)(-7)] = 2 }, culture);
        AssertStoredAs("""{ "FFFFFFFE" : 1 }""", new ItemIdCollection<int> { [(ItemId)(-2)] = 1 }, culture);
    }

    /// <summary>Checks the stored form of a collection, and that reading it gives the same collection.</summary>
    static void AssertStoredAs<T>(string json, T collection, string culture) where T : class, IEnumerable
    {
        var usualCulture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new(culture);
        try
        {
            var document = Serialization.Serialize(collection);
            var copy = Serialization.Deserialize<T>(document)!;
            // Only the collections themselves depend on the culture, not the way in which this test compares them.
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
            Assert.Equal(json, Stored.Text(document));
            Assert.Equal(collection, copy);
        }
        finally
        {
            CultureInfo.CurrentCulture = usualCulture;
        }
    }

    /// <summary>Reads a stored value into the collection, and returns whether that has changed something.</summary>
    /// <param name="value">The stored value.</param>
    /// <param name="isNew">Whether the object that contains the collection is new, so that it counts as changed in any case.</param>
    bool Read(string value, bool isNew = false)
    {
        bool isChanged = isNew;
        using var reader = Stored.OpenValue(value);
        _scores.Deserialize(reader, ref isChanged);
        return isChanged;
    }

    sealed class Handler(Action action) : ICollectionChangedHandler
    {
        public void OnCollectionChanged() => action();
    }

    sealed class Scores : Collection<string, int>
    {
        readonly List<string> _notifiedKeys = [];

        /// <summary>Returns the recorded keys in the order in which their listeners would be notified, and forgets them.</summary>
        public string[] TakeChangedKeys()
        {
            _notifiedKeys.Clear();
            ChangeElements();
            return [.. _notifiedKeys];
        }

        public override void ChangeElement(string key)
        {
            _notifiedKeys.Add(key);
            base.ChangeElement(key);
        }

        protected override string KeyToString(string key) => key;

        protected override string StringToKey(string name) => name;
    }
}
