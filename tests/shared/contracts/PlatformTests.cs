/*
 * Tests reading sets of platforms from text and working with them as bit flags.
 */
using System.ComponentModel;
using Corvane.Contracts;

namespace Corvane.Tests;

public class PlatformTests
{
    /// <summary>
    /// The values are flags, so Ios (1) and Android (2) make 3 in either order.
    /// </summary>
    [Theory]
    [InlineData("Ios, Android", 3)]
    [InlineData("Android,Ios", 3)]
    [InlineData(" MacOs ", 8)]
    [InlineData("128", 128)]
    public void PlatformsAreReadFromNamesAndNumbers(string text, int set) => Assert.Equal((Platform)set, PlatformExtensions.FromString(text));

    /// <summary>
    /// Names are case-sensitive, empty parts are refused, and the last number is too large for an
    /// int.
    /// </summary>
    [Theory]
    [InlineData("ios")]
    [InlineData("")]
    [InlineData("Ios,")]
    [InlineData("99999999999")]
    public void InvalidPlatformTextsAreQuotedInTheError(string text) =>
        Assert.Equal($"Can not convert '{text}' to Platform.", Assert.Throws<InvalidEnumArgumentException>(() => PlatformExtensions.FromString(text)).Message);

    [Fact]
    public void ExcludingAnAbsentPlatformChangesNothing()
    {
        Assert.Equal(Platform.Ios, Platform.Ios.Exclude(Platform.Android));
        // 9 is Ios (1) plus MacOs (8); the bit 128 adds no name to the list.
        Assert.Equal(["Ios", "MacOs"], ((Platform)(9 + 128)).ToStringArray());
        Assert.True(((Platform)127).IsAny());
    }
}
