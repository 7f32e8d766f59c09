/*
 * Pins the text form of short ids in both directions, and that text without its groups reads as 0.
 */
namespace Corvane.Tests;

public class PlayerIdTests
{
    [Theory]
    [InlineData(1, "AEAA-AAAA-AA")]
    [InlineData(123456789, "CXGV-WBYA-AA")]
    public void Short_id_is_read_back(long innerId, string shown)
    {
        Assert.Equal(shown, InnerIdConverter.ToString(innerId));
        Assert.Equal(innerId, InnerIdConverter.FromString(shown));
        Assert.Equal(innerId, InnerIdConverter.FromString(shown.ToLowerInvariant()));
    }

    [Fact]
    public void Text_without_groups_is_no_short_id() => Assert.Equal(0, InnerIdConverter.FromString("AEAAAAAAAA"));

    /// <summary>
    /// Only the 1 is foreign here: the usual Base32 alphabet has A to Z and 2 to 7.
    /// </summary>
    [Fact]
    public void Base32_refuses_foreign_characters() =>
        Assert.Throws<ArgumentException>(() => Base32Encoder.ToBytes("AB1D"));
}
