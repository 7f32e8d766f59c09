/*
 * Checks that CryptoUtils encrypts a text to one of the same length, which only the right password
 * turns back, and that it rejects an empty signature. xUnit creates the class anew for each test,
 * so the constructor sets the static cipher settings before each one.
 */
namespace Corvane.Tests;

public class CryptoUtilsTests
{
    private const string Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789&=?%_.-";

    public CryptoUtilsTests() => CryptoUtils.Settings = new CipherSettings("0123456789abcdef", Letters);

    [Fact]
    public void EncryptedPayloadIsReadableOnlyWithItsPassword()
    {
        const string payload = "offer=12&from=friend.7&code=AbC-90_x&offer=12";
        string scrambled = CryptoUtils.CryptString(payload, "one");

        Assert.Equal(payload.Length, scrambled.Length);
        Assert.NotEqual(payload, scrambled);
        Assert.Equal(payload, CryptoUtils.DecryptString(scrambled, "one"));
        Assert.NotEqual(payload, CryptoUtils.DecryptString(scrambled, "two"));
    }

    /// <summary>
    /// The text has three characters, but é takes two bytes in UTF-8, which makes four.
    /// </summary>
    [Fact]
    public void UnsupportedCharactersAreLostWithoutAnError() =>
        Assert.Equal(4, CryptoUtils.DecryptString(CryptoUtils.CryptString("é a", "one"), "one").Length);

    [Fact]
    public void EmptySignatureIsRejected() => Assert.False(CryptoUtils.VerifyData("device", ""));
}
