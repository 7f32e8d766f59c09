using System.Globalization;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>Checks the collections that profiles store.</summary>
public class CollectionTests
{
    /// <summary>Stands for the game's currencies, so that a new one doesn't change these tests. Its values are 0 to 5.</summary>
    enum Coin { None = -1, Last = 5 }

    [Fact]
    public void OrderedSetIsSortedWhenSeveralElementsAreAdded()
    {
        var set = new OrderedHashSet<int>();
        Assert.Equal([true, true, false], new[] { 5, 2, 5 }.Select(set.Add));
        set.UnionWith([2]);
        Assert.Equal([5, 2], set);
        set.UnionWith([2, 9]);
        Assert.Equal([2, 5, 9], set);
        set.SymmetricExceptWith([5, 7, 7]);
        Assert.Equal([2, 9], set);
        Assert.Equal([1, 2, 3], new OrderedHashSet<int>([3, 1, 3, 2]));
        Assert.Equal(["B", "a", "ä"], new OrderedHashSet<string>(["ä", "a", "B"]));
    }

    [Fact]
    public void BitArrayGrowsWithItsHighestSetBit()
    {
        var bits = new BitArray { [9] = true };
        bits[100] = false;
        Assert.Equal((16, 2, true, false), (bits.Length, bits.GetContentHash(), bits[9], bits[500]));
        bits.EnsureCapacity(17);
        Assert.Equal((24, true), (bits.Length, bits[9]));
        bits.Clear(8);
        Assert.Equal((24, 0), (bits.Length, bits.GetContentHash()));
        Assert.Throws<ArgumentOutOfRangeException>(() => bits[-1]);
    }

    [Fact]
    public void EnumArrayReadsArraysOfOtherLengths()
    {
        var wallet = new EnumArray<Coin, int>();
        wallet[Coin.None + 2] = 7;
        Assert.Equal(6, wallet.Count());
        Assert.Equal("{ \"a\" : [0, 7, 0, 0, 0, 0] }", Json(wallet));
        Assert.Throws<IndexOutOfRangeException>(() => wallet[Coin.None]);

        // Other versions of the game may have stored fewer or more currencies. Missing ones are 0, and unknown ones are left out.
        Assert.Equal("{ \"a\" : [1, 2, 0, 0, 0, 0] }", Json(Read(wallet, "[1, 2]")));
        Assert.Equal("{ \"a\" : [1, 2, 3, 4, 5, 6] }", Json(Read(wallet, "[1, 2, 3, 4, 5, 6, 7, 8]")));
        Assert.Equal("{ \"a\" : [0, 0, 0, 0, 0, 0] }", Json(Read(wallet, "'none'")));
    }

    [Theory]
    [InlineData("{ b : 2, d : 4 }", false, "b d", "d a c")]
    [InlineData("{ a : 1, c : 5, b : 2 }", false, "a b c", "c")]
    [InlineData("{ a : 1, b : 2, c : 3, d : 0 }", false, "a b c d", "")]
    [InlineData("{ a : 5, b : 2 }", true, "a b", "c")]
    [InlineData("[1]", false, "a b c", "before")]
    public void ReadingADocumentRecordsTheChangedKeys(string document, bool wasChanged, string keys, string recorded)
    {
        var collection = new Scores { ["a"] = 1, ["b"] = 2, ["c"] = 3 };
        collection.ChangeElements();
        collection.Record("before");
        bool changed = wasChanged;
        using var reader = Open(document);
        collection.Deserialize(reader, ref changed);
        Assert.Equal(keys, string.Join(' ', collection.Keys));
        Assert.Equal(recorded, collection.Announce());
        Assert.Equal(wasChanged || recorded is not ("" or "before"), changed);
    }

    [Fact]
    public void CollectionNotifiesListenersOfKeysFirstAndThenOfAllChanges()
    {
        var collection = new Scores { ["a"] = 1, ["b"] = 2 };
        collection.ChangeElements();
        var heard = new List<string>();
        var failing = new Handler(() => throw new InvalidOperationException("No screen."));
        var all = new Handler(() => heard.Add("all"));
        collection.AddListener("a", new Handler(() => heard.Add("a")));
        collection.AddListener("b", failing);
        collection.AddListener("b", new Handler(() => heard.Add("never")));
        collection.AddListener(all);
        collection.AddListener(all);

        var log = TestLog.Capture();
        _ = collection["a"];
        _ = collection["b", false];
        collection["a"] = 1;
        collection.ChangeElements();
        collection.ChangeElements();
        Assert.Equal(["a", "all"], heard);
        Assert.Equal(["No screen."], log);

        collection.RemoveListener("b", failing);
        collection.RemoveListener(all);
        collection.Clear();
        collection.ChangeElements();
        Assert.Equal(["a", "all", "a", "never"], heard);
    }

    [Theory, InlineData(""), InlineData("sv-SE"), InlineData("fa-IR")]
    public void CollectionKeysAreStoredAlikeInEveryCulture(string culture)
    {
        CultureInfo.CurrentCulture = new(culture);
        var collection = new SceneIdCollection<int> { [(SceneId)(-3)] = 1, [(SceneId)12] = 2 };
        var names = new EnumStringCollection<Key, int> { [Key.First] = 1, [(Key)(-7)] = 2 };
        var items = new ItemIdCollection<int> { [(ItemId)(-2)] = 1 };
        var written = (Serialization.Serialize(collection), Serialization.Serialize(names), Serialization.Serialize(items));
        Assert.Equal([-3, 12], Serialization.Deserialize<SceneIdCollection<int>>(written.Item1)!.Keys.Select(key => (int)key));
        Assert.Equal([Key.First, (Key)(-7)], Serialization.Deserialize<EnumStringCollection<Key, int>>(written.Item2)!.Keys);
        Assert.Equal([(ItemId)(-2)], Serialization.Deserialize<ItemIdCollection<int>>(written.Item3)!.Keys);

        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal("""{ "-3" : 1, "12" : 2 }""", Stored.Text(written.Item1));
        Assert.Equal("""{ "First" : 1, "-7" : 2 }""", Stored.Text(written.Item2));
        Assert.Equal("""{ "FFFFFFFE" : 1 }""", Stored.Text(written.Item3));
    }

    static string Json(EnumArray<Coin, int> value) =>
        Serialization.SerializeToString(new Dictionary<string, EnumArray<Coin, int>> { ["a"] = value });

    static EnumArray<Coin, int> Read(EnumArray<Coin, int> target, string json)
    {
        bool changed = false;
        using var reader = Open(json);
        target.Deserialize(reader, ref changed);
        return target;
    }

    /// <summary>Returns a reader that is positioned at the given JSON value.</summary>
    static BsonBinaryReader Open(string json)
    {
        var reader = new BsonBinaryReader(new MemoryStream(Stored.Bytes($"{{ value : {json} }}")));
        reader.ReadStartDocument();
        reader.ReadName();
        return reader;
    }

    sealed class Handler(Action action) : ICollectionChangedHandler
    {
        public void OnCollectionChanged() => action();
    }

    sealed class Scores : Collection<string, int>
    {
        /// <summary>Notifies the listeners of all recorded changes.</summary>
        /// <returns>The keys whose listeners were called, in that order.</returns>
        public string Announce()
        {
            var heard = new List<string>();
            foreach (string key in new[] { "a", "b", "c", "d", "before" })
                AddListener(key, new Handler(() => heard.Add(key)));
            ChangeElements();
            return string.Join(' ', heard);
        }

        public void Record(string key)
        {
            this[key] = 0;
            Remove(key);
        }

        protected override string KeyToString(string key) => key;

        protected override string StringToKey(string name) => name;
    }
}
