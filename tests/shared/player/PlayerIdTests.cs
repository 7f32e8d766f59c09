/*
 * Checks the short form of a player's number: Base32 text in groups with hyphens, readable in
 * either case.
 */
namespace Corvane.Tests;

public class PlayerIdTests
{
    /// <summary>
    /// The lowest byte comes first: 1 starts with the bits 00000 00100, which give A and E.
    /// </summary>
    [Theory]
    [InlineData(1, "AEAA-AAAA-AA")]
    [InlineData(123456789, "CXGV-WBYA-AA")]
    public void ShortIdConvertsToTextAndBack(long innerId, string shown)
    {
        Assert.Equal(shown, InnerIdConverter.ToString(innerId));
        Assert.Equal(innerId, InnerIdConverter.FromString(shown));
        Assert.Equal(innerId, InnerIdConverter.FromString(shown.ToLowerInvariant()));
    }

    [Fact]
    public void TextWithoutHyphensIsNoShortId() => Assert.Equal(0, InnerIdConverter.FromString("AEAAAAAAAA"));

    /// <summary>
    /// The Base32 alphabet has no digit 1.
    /// </summary>
    [Fact]
    public void Base32RefusesInvalidCharacters() =>
        Assert.Throws<ArgumentException>(() => Base32Encoder.ToBytes("AB1D"));
}
