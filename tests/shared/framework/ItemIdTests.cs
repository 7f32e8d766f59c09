/*
 * Pins the text forms of ids: ToItemId and ToKeyString for item keys, and the type converters,
 * which must turn an id into its text and back.
 */
using System.ComponentModel;

namespace Corvane.Tests;

public class ItemIdTests
{
    /// <summary>
    /// A lower-case a counts as 42 here, and 42 * 16 is 672. A key of seven digits gives 0, and a
    /// ninth digit is ignored.
    /// </summary>
    [Theory]
    [InlineData("0000002A", 42)]
    [InlineData("FFFFFFFE", -2)]
    [InlineData("000000A0", 160)]
    [InlineData("000000a0", 672)] // Lower-case digits are read wrongly. Stored keys may rely on that.
    [InlineData("0000002", 0)]
    [InlineData("123456789", 0x12345678)]
    [InlineData("2161AFEF", 0x5EAF8E73)]
    public void ItemIdKeysAreReadAsInOlderBuilds(string key, int id) => Assert.Equal((ItemId)id, key.ToItemId());

    [Fact]
    public void ItemIdsAreWrittenAsEightDigits() => Assert.Equal("0000002A FFFFFFFE", $"{((ItemId)42).ToKeyString()} {((ItemId)(-2)).ToKeyString()}");

    /// <summary>
    /// An ExperimentId is written as a signed number, so the highest ulong becomes -1.
    /// </summary>
    [Theory]
    [InlineData((ItemId)(-2), "FFFFFFFE")]
    [InlineData((FileId)(-2), "-2")]
    [InlineData((ExperimentId)ulong.MaxValue, "-1")]
    public void EachIdTypeHasItsOwnTextFormat(object id, string text)
    {
        var converter = TypeDescriptor.GetConverter(id.GetType());
        Assert.Equal(text, converter.ConvertToInvariantString(id));
        Assert.Equal(id, converter.ConvertFromInvariantString(text));
    }
}
