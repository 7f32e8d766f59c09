/*
 * Pins the results of unrelated helpers: text hashes, daily update times, the pool of answered
 * requests, stack splitting and periodic walks through a list. Each test stands alone, and only
 * the one for the pool goes through serialization, with the nested Stored class as its document.
 */
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

public class HostUtilsTests
{
    /// <summary>
    /// A zero character ends the hashed text, so "ab\0c" has the hash of "ab".
    /// </summary>
    [Theory]
    [InlineData("", 371857150)]
    [InlineData("ab", 1093630535)]
    [InlineData("ab\0c", 1093630535)]
    public void TextHashNeverChanges(string text, uint hash) => Assert.Equal(hash, TextHash.Of(text));

    /// <summary>
    /// An update made exactly at 3600 already counts for that day, so the next one is 86400 seconds
    /// later.
    /// </summary>
    [Theory]
    [InlineData(0, 3600, 3600)]
    [InlineData(3600, 3600, 3600 + 86400)]
    [InlineData(5000, 3600, 3600 + 86400)]
    public void NextDailyUpdateIsInTheFuture(int updated, int delay, int next) =>
        Assert.Equal(new Timestamp(next), TimeExtensions.GetNextUpdateTime(new Timestamp(updated), new Duration(delay)));

    [Fact]
    public void LatestFiveResponsesAreKeptThroughStorage()
    {
        var pool = new RequestPool();
        // The sixth mark repeats hash 2 with a different response. It pushes out hash 1, but hash
        // 2 keeps answering with its first response.
        for (int hash = 1; hash <= 6; hash++)
            pool.MarkRequest(hash == 6 ? 2 : hash, Response(hash));

        var read = Serialization.Deserialize<Stored>(Serialization.Serialize(new Stored { pool = pool }))!.pool!;

        Assert.False(read.TryCheckResponse(1, out _));
        Assert.True(read.TryCheckResponse(2, out var oldest));
        Assert.True(BsonExtensions.BytesEquals(Response(2), oldest));
        Assert.True(read.TryCheckResponse(5, out _));
    }

    /// <summary>
    /// In these rows a piece is amount / count rounded up, so count is only an upper limit: 12 in 5
    /// parts gives size 3 and four pieces.
    /// </summary>
    [Theory]
    [InlineData(12, 1, 5, new[] { 3, 3, 3, 3 })]
    [InlineData(10, 1, 3, new[] { 4, 4, 2 })]
    [InlineData(3, 1, 5, new[] { 1, 1, 1 })]
    public void PartsOfASplitStackAddUpToIt(int amount, int min, int count, int[] pieces) =>
        Assert.Equal(pieces, ItemStack.Money(amount).SplitItem(min, count).Select(piece => piece.amount));

    /// <summary>
    /// A period of 2 repeats c and d, 0 the whole list, and -1 nothing. The predicate ends the walk
    /// after seven elements.
    /// </summary>
    [Theory]
    [InlineData(2, "abcdcdc")]
    [InlineData(0, "abcdabc")]
    [InlineData(-1, "abcd")]
    [InlineData(9, "abcdbcd")]
    public void ListRepeatsItsLastElements(int period, string walked) =>
        Assert.Equal(walked, string.Concat("abcd".ToList().EnumerateWithPeriod(period, (_, ordinal) => ordinal < 7)));

    static IByteBuffer Response(int number) => new ByteArrayBuffer(new BsonDocument("number", number).ToBson(), isReadOnly: true);

    [SharedSerializable(SharedSerializableMode.Public)]
    sealed class Stored
    {
        public RequestPool? pool;
    }
}
